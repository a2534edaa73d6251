/**
 * Routes that tiles, menus and stacks already name and whose screens are still to be built. Whoever adds the route removes it here;
 * nothing else is ever added.
 */
export const routesToCome: readonly string[] = [];
