import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { clone } from '#core/values/copy';
import { isEmpty, isObject } from '#core/values/kinds';
import { loadRecord, type RecordSource } from '#metadata/cache/recordLoader';
import { expandShortKeys, shortKeys } from '#metadata/shortKeys/shortKeys';
import type { AdditionalData, FormDefinition } from '../contract/definition';
import type { FormManager } from '../manager/formManager';
import { addDataItemAjax } from './filteredOptions';
import { OptionReloads } from './optionReloads';
import { listOf, openingFields, unreadableCache } from './requests';

declare global {
  var VFR: typeof definitionRegistry;
}

/** The form that requests a definition. */
export type Opener = Partial<Pick<FormManager, 'extraParams' | 'findField' | 'hasEnded'>>;

const register = new Map<string, FormDefinition>();
const reloads = new OptionReloads();

function definitionSource(formId: string, opener?: Opener): RecordSource<FormDefinition> {
  const params = openingFields('INIT_FORM_HEADER_ACTION', { FORM_ID: formId }, opener?.extraParams);
  return {
    type: 'FORM',
    id: formId,
    memory: register,
    // A hasty user opens the same form twice.
    isShared: true,
    request: {
      params,
      // The request itself is not logged, because its fields contain the session's token.
      error: ({ status }) =>
        LOGGER.error(
          'AJAX Failed: getFormMetadata::result',
          status,
          'getFormMetadata::request',
          formId,
        ),
    },
    takeAll: (answer) => new Map(listOf<FormDefinition>(answer).map((form) => [form.formId, form])),
    isUsable: (form) => isObject(form) && !isEmpty(form.formId),
    errors: { read: unreadableCache, store: 'Error while storing Form data cache' },
  };
}

/**
 * If an item has no new list, its old one is removed, since that may belong to other parameters.
 */
function replaceLists(definition: FormDefinition, itemIds: string[], lists: AdditionalData): void {
  const additionalData = { ...definition.additionalData };
  for (const itemId of itemIds) {
    if (lists[itemId]) additionalData[itemId] = lists[itemId];
    else delete additionalData[itemId];
  }
  definition.additionalData = additionalData;
}

function refillFields(opener: Opener, itemIds: string[], lists: AdditionalData): void {
  for (const itemId of itemIds) {
    const rows = lists[itemId];
    if (rows?.length) opener.findField?.(itemId)?.rePopulateAdditionaldata?.(clone(rows));
  }
}

function reloadLists(
  formId: string,
  itemIds: string[],
  opener: Opener | undefined,
  done: () => void,
) {
  reloads.load(formId, itemIds, opener?.extraParams, (lists) => {
    // Another opening may have replaced the entry in the meantime.
    const definition = register.get(formId);
    if (lists && definition) replaceLists(definition, itemIds, lists);
    if (lists && opener && !opener.hasEnded) refillFields(opener, itemIds, lists);
    done();
  });
}

/**
 * Provides the definitions of forms: from memory, or else from the device cache, or else from the
 * server.
 */
const definitionRegistry = {
  /**
   * The handler gets a deep copy, or undefined if the server's answer does not contain the form.
   * After a failed request, of which the error window has told the user, only `fail` is called.
   */
  getFormMetadata(
    formId: string,
    successHandler: (definition?: FormDefinition) => void,
    handlerScope?: unknown,
    manager?: Opener,
    fail?: () => void,
  ): void {
    const answer = () => successHandler.call(handlerScope, clone(register.get(formId)));
    loadRecord(
      definitionSource(formId, manager),
      ({ addDataDrivenItems }, origin) => {
        if (origin === 'server' || !addDataDrivenItems?.length) answer();
        else reloadLists(formId, addDataDrivenItems, manager, answer);
      },
      (_answer, lacksRecord) => {
        if (lacksRecord) answer();
        else fail?.();
      },
    );
  },

  /** Returns the registry's own record, which the caller must not change. */
  getFormDef: (formId: string): FormDefinition | undefined => register.get(formId),

  addFormDef(formId: string, definition: FormDefinition): void {
    register.set(formId, definition);
  },

  clearRequestQueue: (): void => reloads.clear(),

  explodeMD: expandShortKeys,

  /** `find` is the text of a regular expression. */
  replaceAll: (find: string, replace: string, text: string): string =>
    text.replace(new RegExp(find, 'g'), replace),

  addDataItemAjax,
};

export { definitionRegistry as VFR };

publish('vq.form.MetaDataMap', shortKeys);
publish('vq.form.FormRegistery', definitionRegistry);
globalThis.VFR = definitionRegistry;
