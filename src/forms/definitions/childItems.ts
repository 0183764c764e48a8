import { LOGGER } from '#core/log/logger';
import type { ItemConfig } from '../contract/itemConfig';
import { FormCreator } from './formCreator';

export type RowPlace = Pick<ItemConfig, 'multiInd' | 'index' | 'multiFormId'>;

/** Server scripts may give a container its row in these words, too. */
interface ScriptedContainer extends ItemConfig {
  multiFormInd?: boolean;
  formIndex?: number;
}

const rowOfContainer = (container: ScriptedContainer): RowPlace => ({
  multiInd: container.multiInd ?? container.multiFormInd,
  index: container.index ?? container.formIndex,
  multiFormId: container.multiFormId,
});

/**
 * Returns the configurations from which a container of any kind makes its children. Those in a repeated row
 * get the row's place, which a container hands on by itself.
 */
export function childItems(container: ItemConfig, row = rowOfContainer(container)): ItemConfig[] {
  const { formId, model, manager, screenView, preInitConfig, mode } = container;
  const services = { model, manager, screenView, preInitConfig };
  const creator = new FormCreator({ ...services, ...row, formId, mode, metadata: container });
  return creator.getFormFields().filter(({ xtype, itemId, itemType }) => {
    if (!xtype) LOGGER.error('Unknown form type registered: ', itemId, itemType);
    return Boolean(xtype);
  });
}
