import type { RequestParams } from '#core/server/requestConfig';

/** A document leaves the app by these ways. They work on the page, so the kit supplies them. */
export interface Outlets {
  postInNewWindow(address: string, fields: RequestParams): void;
  /** Fetches a page and hands it to the phone's printing. */
  print(address: string, fields: RequestParams): void;
}

export const outlets: Partial<Outlets> = {};
