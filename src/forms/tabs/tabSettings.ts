import { bundleMarkup } from '#core/texts/bundleText';
import { VRB } from '#core/texts/resourceBundle';
import { isObject } from '#core/values/kinds';
import type { FormDefinition } from '../contract/definition';
import type { ItemConfig } from '../contract/itemConfig';
import { ItemTree } from '../definitions/itemTree';
import { entryOf } from '../definitions/jsonConf';

const emptyByDefault = `appendCurrMode cacheDataInd colSpan collapsibelInd columnType conditionalInd
  containerInd copyPasteInd ctxContainerInd dsKeyColumnId dsValueColumnId includeSelectInd
  labelAlignType labelCharCount layout linkedCurrComp lookupInd maxCharsPerLine maxLength maxNumLines
  minLength multiLangInd rawKeys rawValues resizableInd rowSpan totalColumns vType validOnSwitchInd
  widgetFunctionCode widgetId widgetProductCode widgetSubProductCode`.split(/\s+/);

/**
 * Creates the item of a tab that code adds. It has no label of its own, so it shows the title of
 * its form.
 */
export const addedTabOf = (definition: Partial<FormDefinition>): FormDefinition => ({
  ...Object.fromEntries(emptyByDefault.map((name) => [name, ''])),
  anchor: '100',
  bundleKey: 'common',
  channelId: 'A',
  displayNmKey: 'BENE_CITY',
  editableInd: 'N',
  formId: 'VQ_PAYMENT_MINE',
  hideLabel: 'N',
  itemId: definition.formId ?? '',
  itemType: 'form',
  parentId: 'VQ_PAYMENT_MINE',
  printReqInd: 'Y',
  readOnlyInd: 'Y',
  requiredInd: 'N',
  supportedMimeTypes: 'null',
  visibleInd: 'Y',
  ...definition,
});

/** The framework's bundle has the titles of forms that several screens share. */
export function tabLabelOf({ plainLbl, formTitle, bundleKey }: ItemConfig): string {
  const translated = formTitle && bundleMarkup(bundleKey, `LBL_${formTitle}`, VRB.getFWBundleKey());
  return plainLbl || translated || formTitle || '';
}

/**
 * Returns the settings that make a tab panel a wizard. They are in the configuration of its form.
 */
export function wizardOf(panel: Pick<ItemConfig, 'manager' | 'formId' | 'itemId'>) {
  const form = ItemTree.of(panel.manager).formOf(panel.formId);
  const settings = entryOf(form?.jsonConf, 'wizard')[panel.itemId ?? ''];
  return isObject(settings) ? settings : undefined;
}
