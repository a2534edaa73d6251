// "/" is also the address of every role's home: a start without a link of its own means the splash.
export const redirectSystemPath = ({ path }: { path: string }) => (/^(\w+:)?\/*$/.test(path) ? '/(splash)' : path);
