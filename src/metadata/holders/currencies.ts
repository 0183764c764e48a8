import { vq } from '#core/root';
import { settingHolder, unset } from '../preferences/settingHolder';

export const currencies = settingHolder({
  /** The number of decimals of each currency, as a record or JSON text. */
  getCurrDecimalPlaceList: {} as Record<string, string> | string,
  getDefaultCurrency: unset<string>(),
});

vq.globalcurrency = { metadata: currencies };
