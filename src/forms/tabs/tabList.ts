import { LOGGER } from '#core/log/logger';
import { isOpenTab } from '../checks/formWalk';
import type { FormDefinition, ItemDefinition } from '../contract/definition';
import type { ItemConfig } from '../contract/itemConfig';
import type { TabPanel } from '../contract/panels';
import { type CreatorConfig, FormCreator } from '../definitions/formCreator';
import { type Definitions, loadWholeForm } from '../definitions/wholeForm';
import type { FormManager } from '../manager/formManager';

/** These functions change a panel's `children`. The binding then builds its strip again. */
export interface TabList {
  readonly formManager: FormManager;
  readonly hasEnded: boolean;
  children?: ItemConfig[];
  prepareConfig(definition: FormDefinition): ItemDefinition;
  prepareFormCreatorConfig(): CreatorConfig;
}

/** A form that becomes a tab of this panel as soon as its definition has come. */
export interface AwaitedTab {
  formId: string;
  panel: object;
}

function isNew({ children = [] }: TabList, formId: string): boolean {
  const isKnown = children.some((tab) => String(tab.formId) === String(formId));
  if (isKnown) LOGGER.error(`${formId} is already available as tab.`);
  return !isKnown;
}

/**
 * Returns false if it refuses. Otherwise it calls back once the whole form has loaded and is a tab.
 */
export function addTab(
  panel: TabList,
  given: { formId?: string } | null | undefined,
  done: (tab: ItemConfig) => void,
): false | undefined {
  const formId = given?.formId;
  if (!formId) LOGGER.error('Invalid form configuration.');
  if (!formId || !isNew(panel, formId)) return false;
  const { awaitedTabs } = panel.formManager;
  const awaited = { formId, panel };
  const forget = () => awaitedTabs.delete(awaited);
  const take = (definition: FormDefinition, definitions: Definitions) => {
    // Another call may have removed the form in the meantime, or added it.
    if (panel.hasEnded || !awaitedTabs.has(awaited) || !isNew(panel, formId)) {
      forget();
      return;
    }
    const { children = [] } = panel;
    const creator = new FormCreator({ ...panel.prepareFormCreatorConfig(), definitions });
    const tab = creator.getItemConfig(panel.prepareConfig(definition));
    panel.formManager.screenView.addTab(formId, children.at(-1)?.formId);
    panel.children = [...children, tab];
    panel.formManager.addedTabs.add(tab);
    done(tab);
    forget();
  };
  awaitedTabs.add(awaited);
  loadWholeForm(formId, panel.formManager, take, forget);
}

/** Keeps a form from becoming a tab that is still being added, in this panel or in any. */
export function dropAwaitedTab(
  { awaitedTabs }: Pick<FormManager, 'awaitedTabs'>,
  formId: string,
  panel?: object,
): boolean {
  const awaited = [...awaitedTabs].find(
    (tab) => tab.formId === formId && (!panel || tab.panel === panel),
  );
  return awaited !== undefined && awaitedTabs.delete(awaited);
}

/** Returns the removed tab. The designer names a tab by its item id. */
export function removeTab(panel: TabList, tabId: string): ItemConfig | undefined {
  const { children = [], formManager } = panel;
  if (!tabId || dropAwaitedTab(formManager, tabId, panel)) return undefined;
  if (children.length <= 1) {
    LOGGER.error('Atleast one tab is required');
    return undefined;
  }
  const key = formManager.designerMode && !formManager.previewMode ? 'itemId' : 'formId';
  const tab = children.find((one) => one[key] === tabId);
  if (!tab) {
    LOGGER.error(`${tabId} does not exist.`);
    return undefined;
  }
  panel.children = children.filter((one) => one !== tab);
  formManager.addedTabs.delete(tab);
  formManager.screenView.removeForm(tab.formId);
  return tab;
}

/** Removes a tab. The open one stays open, and if it is the one that goes, a neighbour opens. */
export function takeTab(panel: TabPanel, tab: ItemConfig): void {
  const { childItems, disabledTabs } = panel;
  const position = childItems.indexOf(tab);
  const neighbours = [
    ...childItems.slice(position + 1),
    ...childItems.slice(0, position).reverse(),
  ];
  const next = isOpenTab(panel, tab)
    ? (neighbours.find(({ formId }) => !disabledTabs.includes(formId)) ?? neighbours[0])
    : childItems.find((one) => isOpenTab(panel, one));
  panel.removeTabItem(tab.formId, next?.formId);
}
