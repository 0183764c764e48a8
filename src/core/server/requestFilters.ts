/*
 * Fills the `ajax` chain when it is imported. Before a request, the filters add the token and the
 * defaults to its configuration and prepare the load mask. After it, they run in reverse:
 * validation errors show first, then the mask goes, and the decrypted text is added to the shared
 * result last.
 */
import { showErrorDialog } from '../dialogs/dialog';
import { resetContent } from '../dialogs/resetContent';
import { VQLOADMASKMANAGER } from '../masks/loadMaskManager';
import { needs } from '../needs';
import { options } from '../options';
import { vq } from '../root';
import { frameworkText } from '../texts/frameworkText';
import { encode } from '../values/encoding';
import { isBoolean, isEmpty } from '../values/kinds';
import { type Filter, Filters } from './filterChain';
import { decryptResponseText } from './sealing';

declare global {
  interface VqFilters {
    ajax: typeof requestFilters;
  }
}

/** The filters are in the order of their before-steps. */
const requestFilters = {
  CSRFFilter: (): Filter => ({
    name: 'CSRFFilter',
    before({ params }) {
      // The second check matters for values such as `{}`, which are truthy but empty and must not
      // drop the token.
      if (params.skipCSRF && !isEmpty(params.skipCSRF)) return;
      const system = needs.systemPreferences;
      params[system.getCSRFKeyName()] = system.getCSRFUniqueId();
    },
  }),

  /**
   * Parameters are encrypted only when they are sent, so that all filters can still change them.
   */
  EncryptionFilter: (): Filter => ({
    name: 'EncryptionFilter',
    // Runs after the validation and mask steps, so those can't rely on `result.response`. An
    // answer without `responseText` leaves it undefined.
    after(result) {
      const { responseText } = (result.resp ?? {}) as Partial<XMLHttpRequest>;
      result.response = decryptResponseText(responseText);
    },
  }),

  DataPrepFilter: (): Filter => ({
    name: 'DataPrepFilter',
    before(config) {
      // While the counter is above 0, neither the defaults nor `beforeLoad` apply. A `syncMode`
      // that the caller left out then stays unset, and no mask shows.
      if (resetContent.getCounter() > 0) return;
      if (!isBoolean(config.syncMode)) config.syncMode = true;
      config.params.GEO_LOCATION = encode(needs.position);
      const loginMode = needs.preferences.getLoginMode();
      if (!isEmpty(loginMode)) config.params.LOGINMODE = loginMode;
      if (!isBoolean(config.failureMessage)) config.failureMessage = true;
      // Comes last in this step, so that the callback sees the defaults and can still change them.
      config.beforeLoad?.call(globalThis, config);
    },
  }),

  LoadMaskFilter: (): Filter => ({
    name: 'LoadMaskFilter',
    before(config) {
      // Reads `syncMode` only when `before` is called, so changes made until then count.
      config.before = () => {
        if (config.syncMode === true) VQLOADMASKMANAGER.initiateLoadMask(config, '');
      };
    },
    after(result) {
      VQLOADMASKMANAGER.hideLoadMask(result);
    },
  }),

  ValidationHandlerFilter: (): Filter => ({
    name: 'ValidationHandlerFilter',
    after({ resp }) {
      const errors = (resp as ValidatedAnswer | null)?.response?.VALIDATION_ERROR;
      if (!options.ajax.enableGlobalValidationHandler || isEmpty(errors)) return;
      const message = frameworkText('MSG_SERVER_VALIDATION', 'Server validation failed!');
      const title = frameworkText('LBL_SERVER_VALIDATION', 'Validation error');
      // `flat` takes a list or a single text: `['A', 'B']` gives three lines with the message, one
      // text gives two.
      showErrorDialog(title, [message, errors].flat().join('\n'));
    },
  }),
};

interface ValidatedAnswer {
  /** Answers about saved views have a single text. */
  response?: { VALIDATION_ERROR?: string[] | string };
}

// `Object.values` keeps the order in which the filters are written above, which makes it the order
// of the chain.
for (const filter of Object.values(requestFilters)) Filters.register('ajax', filter);

vq.filters.ajax = requestFilters;
