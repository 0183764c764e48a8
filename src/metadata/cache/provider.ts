export interface MetadataRecord {
  id: string;
  value: unknown;
  /** The server's time of the data, "DD/MM/YYYY HH:mm:ss". */
  serverdatetime: string;
}

export type Report = (status: boolean, value?: unknown) => void;

/** Stores metadata records. Any of its operations may be missing. */
export interface MetadataProvider {
  getMetaData?(type: string, id: string, answer: (value?: string | null) => void): void;
  storeMetaData?(
    type: string,
    record: MetadataRecord,
    done: Report,
    scope: unknown,
    syncTimeFlag?: string,
  ): void;
  removeValue?(type: string, id: string, done: Report, scope: unknown): void;
  removeAll?(done: Report, scope: unknown): void;
}
