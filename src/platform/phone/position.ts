import { fetched } from './fetched'
import { PhoneError, type Position } from './types'

/** Where the browser says that it is, in its own system. */
export function locate(): Promise<GeolocationCoordinates> {
  return new Promise((resolve, reject) => {
    if (!navigator.geolocation) return reject(new PhoneError('unsupported', '当前浏览器不支持定位'))
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve(coords),
      ({ code }) =>
        reject(
          code === 1
            ? new PhoneError('refused', '请开启定位权限')
            : new PhoneError('failed', '定位失败，请稍后重试'),
        ),
      { enableHighAccuracy: true, timeout: 10_000, maximumAge: 30_000 },
    )
  })
}

export async function position(system: 'gcj02' | 'wgs84' = 'gcj02'): Promise<Position> {
  const coordinates = await locate()
  if (system === 'wgs84') return { latitude: coordinates.latitude, longitude: coordinates.longitude }
  const { transform, WGS84, GCJ02 } = (await fetched(import('gcoord'))).default
  const [longitude, latitude] = transform([coordinates.longitude, coordinates.latitude], WGS84, GCJ02)
  return { latitude, longitude }
}
