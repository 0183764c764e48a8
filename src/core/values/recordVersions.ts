import { encode } from './encoding';

/** A record that the server may have given a version. Changes bring it back, so that the server notices newer ones. */
export interface Versioned {
  VERSION?: string;
}

/** Returns the record's version as a member of what goes to the server, or none. */
export const versionOf = ({ VERSION }: Versioned): Versioned => (VERSION ? { VERSION } : {});

/**
 * Returns the versions of all records that the user sees, for a request that decides about all of them. The text is empty
 * if the server gives none.
 */
export function versionsIn<Id extends string>(
  idField: Id,
  records: (Versioned & Record<Id, unknown>)[],
): string {
  const versioned = records.filter(({ VERSION }) => VERSION);
  const versions = versioned.map((record) => ({
    [idField]: record[idField],
    ...versionOf(record),
  }));
  return versions.length > 0 ? encode(versions) : '';
}
