import { ns } from '#core/values/namespace';
import { zav } from '../../common/zav';
import type { OrderRecord } from './orderRecord';

/** The user's choices, for the screens that open next. They are never cleared. */
export interface ScreenStore {
  SELECTED_ORDER?: OrderRecord;
  SELECTED_ORDER_ITEM_ID?: string;
  SELECTED_CONSIGNEE_ID?: string;
  SELECTED_SERVICE_NAME?: string;
  SELECTED_CONSIGNEE_NAME?: string;
  LOG_CYCLES_DATA?: unknown[];
  /** The screens of service contracts add further members. */
  [key: string]: unknown;
}

declare global {
  interface Zav {
    /** The contract whose bank guarantee is being verified or downloaded. */
    epbg: { contractNo?: string; qevSellerId?: string };
  }
}

export const dataStore = ns('vq.zav.dataStore') as ScreenStore;

zav.epbg ??= {};
