import { LOGGER } from '#core/log/logger';
import type { ItemConfig } from '../contract/itemConfig';
import { FormCreator } from './formCreator';

export type RowAddress = Pick<ItemConfig, 'multiInd' | 'index' | 'multiFormId'>;

/** Server scripts may also describe a container's row with these members. */
interface ScriptedContainer extends ItemConfig {
  multiFormInd?: boolean;
  formIndex?: number;
}

const rowOfContainer = (container: ScriptedContainer): RowAddress => ({
  multiInd: container.multiInd ?? container.multiFormInd,
  index: container.index ?? container.formIndex,
  multiFormId: container.multiFormId,
});

/**
 * Returns the configurations with which a container creates its children. In a repeated row, these
 * include the address of the row, which a container normally passes on by itself.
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
