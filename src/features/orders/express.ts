/** What is known of a parcel when it is sent. */
export interface Parcel {
  expressNo: string
  expressCompanyCode: string
  /** Typed, for a company that isn't in the list. */
  expressCompanyName: string
}

export const emptyParcel = (): Parcel => ({
  expressNo: '',
  expressCompanyCode: '',
  expressCompanyName: '',
})

export const OTHER_COMPANY = '-1'
