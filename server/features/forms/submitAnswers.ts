import { header } from '../../core/transport/envelopes';
import type { Fields } from '../../core/transport/request';

/** The app first sends a form with this status if the user still has to confirm it. */
export const isCheckOnly = ({ INPUT_TXN_STATUS }: Fields) => INPUT_TXN_STATUS === 'PR';

export const accepted = (description = '', fields = {}) => ({
  ...header,
  OD_STATUS: 'SUCCESS',
  OD_STATUS_DESC: description,
  ...fields,
});

/** Refuses a form. The marks are the messages for its fields, by item id. */
export const refused = (description: string, marks?: Record<string, string>) => ({
  ...header,
  OD_STATUS: 'FAILURE',
  OD_STATUS_DESC: description,
  RESP_MARK_INVALID: marks,
});
