import { LOGGER } from '#core/log/logger';
import { clone } from '#core/values/copy';
import { isEmpty, isString } from '#core/values/kinds';
import type { AdditionalData, FormMode } from '../contract/definition';
import type { ItemConfig, ItemOverrides } from '../contract/itemConfig';
import { isRowTable } from '../rows/rowItems';
import { VFR } from './definitionRegistry';
import { alignLabel, applyOverrides, componentTypeOf, formatHintOf, modeOf } from './itemRules';
import { isForm, subFormIdOf, withDefinition } from './subForms';
import type { Definitions } from './wholeForm';

/** The services that every item of a live form gets. */
export type FormServices = Pick<ItemConfig, 'manager' | 'model' | 'screenView' | 'preInitConfig'>;

/**
 * What an item inherits from the forms and containers around it, if it does not define that itself.
 */
export interface Surroundings {
  services: FormServices;
  definitions?: Definitions;
  /** The ids of the forms around the item, from the innermost to the outermost. */
  formIds: string[];
  mode?: FormMode;
  bundleKey?: string;
  labelAlignType?: string;
  additionalData?: AdditionalData;
}

const trees = new WeakMap<object, ItemTree>();

/** The item configurations of one live form. Each item is resolved only once. */
export class ItemTree {
  private readonly configs = new WeakMap<ItemOverrides, ItemConfig>();
  private readonly forms = new Map<string, ItemConfig>();

  static of(manager: FormServices['manager']): ItemTree {
    const tree = trees.get(manager) ?? new ItemTree();
    trees.set(manager, tree);
    return tree;
  }

  formOf(formId: string): ItemConfig | undefined {
    return this.forms.get(formId);
  }

  /**
   * If the item is already a configuration of this live form, or a copy of one, it is returned
   * unchanged.
   */
  configOf(item: ItemOverrides, around: Surroundings): ItemConfig {
    if (isResolved(item, around)) return item;
    return this.configs.get(item) ?? this.add(item, item, around);
  }

  /** Resolves a definition as a form, even if its own record does not mark it as one. */
  formConfigOf(definition: ItemOverrides, formId: string, around: Surroundings): ItemConfig {
    if (isResolved(definition, around)) return definition;
    const form = { ...definition, formId, itemId: definition.itemId || formId, itemType: 'FORM' };
    return this.configs.get(definition) ?? this.add(definition, form, around);
  }

  private add(given: ItemOverrides, item: ItemOverrides, around: Surroundings): ItemConfig {
    const config = this.resolve(item, around);
    this.configs.set(given, config);
    report(config);
    return config;
  }

  private resolve(item: ItemOverrides, around: Surroundings): ItemConfig {
    const subFormId = subFormIdOf(item);
    const [nearestFormId] = around.formIds;
    const own = subFormId ? completed(item, subFormId, around) : item;
    const config = {
      ...own,
      ...around.services,
      formId: subFormId ?? nearestFormId,
      bundleKey: own.bundleKey || around.bundleKey,
    } as ItemConfig;
    config.addData = around.additionalData?.[own.itemId ?? ''] ?? config.addData;
    if (subFormId) config.parentformId = nearestFormId;
    if (isForm(own)) config.formInd = 'Y';

    applyOverrides(config, around.services.preInitConfig);
    // A mode that has been set on a container applies to everything inside it.
    const innerMode = isString(config.mode) ? config.mode : around.mode;
    config.mode = modeOf(config, around.mode);
    if (innerMode && isRowTable(config)) config.givenMode = config.mode;
    config.xtype = componentTypeOf(config, config.mode);
    config.labelAlignType ||= around.labelAlignType;
    config.labelAlign = alignLabel(config);
    config.formatLabel = formatHintOf(config);

    if (subFormId && !this.forms.has(subFormId)) this.forms.set(subFormId, config);
    if (config.children) {
      const inside = subFormId ? withinForm(config, around) : withinContainer(config, around);
      inside.mode = innerMode;
      config.children = config.children.map((child) => this.resolve(child, inside));
    }
    this.configs.set(item, config);
    return config;
  }
}

const isResolved = (item: ItemOverrides, { services }: Surroundings): item is ItemConfig =>
  (item as Partial<ItemConfig>).manager === services.manager;

/** Adds the items and the option lists that a sub-form does not contain itself. */
function completed(item: ItemOverrides, formId: string, around: Surroundings): ItemOverrides {
  if (!isEmpty(item.children)) {
    if (!isEmpty(item.additionalData) || around.formIds.length === 0) return item;
    const lists = clone(VFR.getFormDef(formId)?.additionalData);
    return { ...item, additionalData: { ...around.additionalData, ...lists } };
  }
  if (around.formIds.includes(formId)) {
    LOGGER.error('A form holds itself, and is cut off there:', formId);
    return item;
  }
  const definition = around.definitions?.get(formId) ?? clone(VFR.getFormDef(formId));
  return definition ? withDefinition(item, definition) : item;
}

const withinForm = (form: ItemConfig, around: Surroundings): Surroundings => ({
  ...around,
  formIds: [form.formId, ...around.formIds],
  bundleKey: form.bundleKey,
  labelAlignType: form.labelAlignType,
  additionalData: form.additionalData,
});

/** Only a tab panel or a designer panel defines the alignment for its items. */
const withinContainer = (container: ItemConfig, around: Surroundings): Surroundings => ({
  ...around,
  labelAlignType: container.labelAlign || around.labelAlignType,
});

/**
 * A container is added before its children, so that the screen view has the order of the screen.
 */
function report(config: ItemConfig): void {
  config.screenView.updateItemInfo(config);
  for (const child of config.children || []) report(child);
}
