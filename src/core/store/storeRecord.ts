/** A record of a list, with its values by column, and the marks by which rows find it. */
export interface StoreRecord {
  [column: string]: unknown;
  REC_CURR?: number;
  REC_ID?: string;
  CHECKED?: boolean;
}

export type Fields = Record<string, unknown>;
