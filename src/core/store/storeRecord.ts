/** Describes a record of a list: columns by name, and the marks by which rows find it. */
export interface StoreRecord {
  [column: string]: unknown;
  REC_CURR?: number;
  REC_ID?: string;
  CHECKED?: boolean;
}

export type Fields = Record<string, unknown>;
