import { publish } from '#core/registries/publish';
import type { FormMode, Mode } from '../contract/definition';
import type { ItemConfig, ItemOverrides, ProcessedForm } from '../contract/itemConfig';
import { alignLabel, applyOverrides, formatHintOf, modeOf } from './itemRules';
import { type FormServices, ItemTree, type Surroundings } from './itemTree';
import type { Definitions } from './wholeForm';

type RowAddress = Pick<ItemConfig, 'multiInd' | 'index' | 'multiFormId'>;

export interface CreatorConfig extends FormServices, RowAddress {
  formId: string;
  mode?: FormMode;
  /**
   * The definition of a form, or the part of a container. Without it, the form id is used to find
   * the form.
   */
  metadata?: ItemOverrides & RowAddress;
  /** The definitions of the sub-forms. Missing ones are taken from `VFR`. */
  definitions?: Definitions;
  /** The form to which this one is added. */
  parentId?: string;
  designerMode?: boolean;
}

/**
 * Turns a definition into the configurations with which a binding builds its components. The first
 * creator of a live form resolves all items. A creator for a container or a row only returns
 * copies.
 */
export class FormCreator {
  private readonly tree: ItemTree;
  private readonly metadata: ItemOverrides & RowAddress;

  constructor(private readonly config: CreatorConfig) {
    this.tree = ItemTree.of(config.manager);
    this.metadata = config.metadata ?? this.tree.formOf(config.formId) ?? {};
  }

  /** Returns the form's configuration. Its `children` are those of its items, at any depth. */
  getForm(): ItemConfig {
    const { formId, parentId } = this.config;
    const around = { ...this.basics(), formIds: parentId ? [parentId] : [] };
    return this.tree.formConfigOf(this.metadata, formId, around);
  }

  getLayoutConfig(): ProcessedForm['layoutConf'] {
    const { layout, totalColumns } = this.metadata;
    return { layout, totalColumns };
  }

  getFormFields(): ItemConfig[] {
    const { children } = this.tree.formOf(this.config.formId) ? this.metadata : this.getForm();
    const around = this.surroundings();
    return (children || []).map((child) => this.getItemConfig(child, around));
  }

  /** Returns a shallow copy, which the caller may change. Its `children` are those of the tree. */
  getItemConfig(item: ItemOverrides, around = this.surroundings()): ItemConfig {
    const { multiInd, index, multiFormId } = this.config.multiInd ? this.config : this.metadata;
    const config = this.tree.configOf(item, around);
    return multiInd ? { ...config, multiInd, index, multiFormId } : { ...config };
  }

  getMode(item: ItemOverrides): Mode {
    return modeOf(item, this.config.mode);
  }

  getLabelAlignType(item: ItemOverrides): string | undefined {
    return alignLabel(item);
  }

  applyPreInitiConfig<Item extends ItemOverrides>(item: Item): Item {
    return applyOverrides(item, this.config.preInitConfig);
  }

  getItemFormatLabel(item: ItemOverrides): string {
    return formatHintOf(item);
  }

  private basics() {
    const { manager, model, screenView, preInitConfig, definitions, mode } = this.config;
    return { services: { manager, model, screenView, preInitConfig }, definitions, mode };
  }

  /** Describes what is around an item that is added later, such as a new tab. */
  private surroundings(): Surroundings {
    const { formId } = this.config;
    const form = this.tree.formOf(formId) ?? this.metadata;
    return {
      ...this.basics(),
      formIds: [formId],
      bundleKey: form.bundleKey,
      labelAlignType: form.labelAlignType,
      additionalData: this.metadata.additionalData ?? form.additionalData,
    };
  }
}

publish('vq.form.FormCreator', FormCreator);
