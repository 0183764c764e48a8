import type { RequestParams } from '#core/server/requestConfig';

/** The ways in which a document leaves the app. They need the page, so the kit provides them. */
export interface Outlets {
  /** Opens the document with which the server answers. On the phone, the promise waits for it. */
  postForDocument(address: string, fields: RequestParams): Promise<unknown> | undefined;
  /** Loads a page, and has the phone print it. */
  print(address: string, fields: RequestParams): void;
}

export const outlets: Partial<Outlets> = {};
