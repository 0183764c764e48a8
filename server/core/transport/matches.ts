import type { SampleRequest } from './request';

/** A match may name `method`, `path` and any field of the request. */
export type Match = Record<string, string>;

/** Only a match that names a path fits package files. */
export const matches = (match: Match, request: SampleRequest, isPackageFile: boolean) =>
  (!isPackageFile || 'path' in match) &&
  Object.entries(match).every(([name, value]) => {
    const isField = name !== 'method' && name !== 'path';
    return value === (isField ? request.fields[name] : request[name]);
  });
