import type { SampleRequest } from './request';

/** The values that `method`, `path` and any fields of a request must have. */
export type Match = Record<string, string>;

/** Package files only match if the path is given. */
export const matches = (match: Match, request: SampleRequest, isPackageFile: boolean) =>
  (!isPackageFile || 'path' in match) &&
  Object.entries(match).every(([name, value]) => {
    const isField = name !== 'method' && name !== 'path';
    return value === (isField ? request.fields[name] : request[name]);
  });
