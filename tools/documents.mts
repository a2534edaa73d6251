// The operations and fragments that the app sends, read from the source files.
import { readdirSync, readFileSync } from 'node:fs';
import { parse } from 'graphql';

export const documents = (readdirSync('src', { recursive: true }) as string[])
  .filter((name) => /\.tsx?$/.test(name) && !/\.(d|test)\.tsx?$/.test(name))
  .flatMap((name) => [...readFileSync(`src/${name}`, 'utf8').matchAll(/graphql\(\s*`([^`]*)`/g)])
  .flatMap(([, source]) => parse(source ?? '').definitions);
