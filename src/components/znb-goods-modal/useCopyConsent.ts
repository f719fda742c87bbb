import { computed } from 'vue'
import { useAppPermissionsStore } from '@/store/modules/appPermissions'

/** Whether copied texts may be sent to the server to find their goods; nothing until the user has been asked. */
export function useCopyConsent() {
  const permissions = useAppPermissionsStore()
  return computed<boolean | undefined>({
    get: () => permissions.permissionsList.clipboard?.goods?.getFlag,
    set: (value) =>
      permissions.setPermissionsList({
        permissionType: 'clipboard',
        usage: 'goods',
        keyword: 'getFlag',
        value: !!value,
      }),
  })
}
