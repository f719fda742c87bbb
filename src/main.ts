import './styles/base.css'
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import App from './App.vue'
import { startApi } from '@/common/api/base'
import { manifest } from '@/common/manifest'
import { settings } from '@/common/settings'
import { fetchLater } from '@/common/tools/later'
import { askToLeave, pageNotFound, startAppEvents } from './appEvents'
import { pageLoads, askForMissing, pageShows, tabTapped } from './everyPage'
import { installServices } from './services'
import { startWatched } from './watchdog'
import { apiHost } from '@/store/apiHost'
import { inheritActing, isForSomebody, markOf, readMark } from '@/store/acting'
import { findRoute } from '@/pages/routeTable'
import { useLoggedIn } from '@/store/loggedIn'
import { isOutdated } from '@/store/owner'
import { LOGIN } from '@/store/registration'
import { growFields } from '@/platform/growingFields'
import { startPages } from '@/platform/pages'
import { configureMap } from '@/platform/phone'

startWatched(() => {
  const app = createApp(App)
  app.use(createPinia())
  installServices(app)
  startApi(apiHost)
  if (settings.simulatePhone)
    void import('@/platform/phone/simulator').then(({ simulatePhone }) => simulatePhone())
  growFields()
  configureMap({ pickerUrl: settings.mapPickerUrl })
  startAppEvents(app)
  void startPages({
    base: manifest.base,
    home: manifest.homePath,
    find: findRoute,
    login: {
      route: LOGIN,
      isDone: () => useLoggedIn().loggedIn,
      waiting: () => import('@/components/login-wait/login-wait.vue'),
    },
    inherit: inheritActing,
    mark: markOf,
    readMark,
    isForSomebody,
    onLoad: pageLoads,
    onShow: pageShows,
    isOutdated,
    onAskAgain: askForMissing,
    onTabTap: tabTapped,
    askToLeave,
    onNotFound: pageNotFound,
  })
  app.mount('#app')
  setTimeout(fetchLater, 2000)
})
