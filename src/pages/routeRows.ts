/**
 * One row a page: its place below the package, its title, and flags: `v` is open to visitors, all others ask for a login
 * first; `r` can be pulled down to refresh, `c` draws its own navigation bar, `t` is a tab page, `g` has a grey bar, `o`
 * shows what is the user's own as a customer, whoever they acted for before. `1`, `2` or `3` is a console of a business party,
 * the platform or a seller: for them it acts when its address doesn't say for whom. A page without a title names itself.
 */
export type RouteRows = readonly (readonly [path: string, title: string, flags: string])[]
