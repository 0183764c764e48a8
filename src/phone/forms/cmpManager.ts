import { Component } from '#core/components/component';
import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import type { Count, Mode } from '#forms/contract/definition';
import type { FormField } from '#forms/contract/field';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { type CreatorConfig, FormCreator } from '#forms/definitions/formCreator';
import { formPanelType } from '#forms/definitions/typeMap';
import type { FormManager } from '#forms/manager/formManager';
import { drawTemplate } from '#kit/views/drawTemplate';
import { buildItem, nonFormField } from './buildItem';
import { isCellShown, showCell } from './cells';
import { type ItemIndex, itemIndexOf } from './itemIndex';
import { FormLayoutContainer, noRenderRequired } from './layout/layoutContainer';
import type { Placement } from './placedItem';

const unsupportedComponents = [
  'wux-ImagePicker',
  'wux-staticmultiselectcombobox',
  'wux-multiselectcombobox',
];

/** Maps each element that has been laid out to the cells of its items. */
const layouts = new WeakMap<HTMLElement, FormLayoutContainer>();

/** If a container has a template of its own, that has drawn the cells. */
const cellOf = (item: ItemConfig, parent: HTMLElement) =>
  layouts.get(parent)?.cells.get(item) ??
  parent.querySelector<HTMLElement>(`div[data-item-id="${CSS.escape(item.itemId ?? '')}"]`);

/** The base class of all containers in a form. It lays out its children and builds them. */
export class FormCmpManager extends Component implements FormField, Placement {
  declare formManager: FormManager;
  declare parentContainer: HTMLElement;
  declare itemIndex: ItemIndex;
  multiFormIndex?: number;
  multiformId?: string;
  /**
   * The panel of a sub-form has its own configuration here. Any other container has that of its
   * form.
   */
  formData?: ItemConfig;
  metadata?: ItemConfig;
  itemType?: string;
  xtype?: string;
  mode?: Mode;
  bundleKey?: string;
  totalColumns?: Count;
  childItems?: ItemConfig[];
  parentObj?: HTMLElement;

  /** A container that a server script makes has no index of its own, so it uses that of its form. */
  override construct(config: Partial<Placement> = {}): void {
    if (config.formManager) this.itemIndex = itemIndexOf(config.formManager);
    super.construct(config);
  }

  get nonFormField(): string[] {
    return nonFormField;
  }

  get noRenderRequired(): string[] {
    return noRenderRequired;
  }

  get unsupportedComponents(): string[] {
    return unsupportedComponents;
  }

  createItems(): ItemConfig[] {
    return this.prepareChildItems(this.prepareFormCreatorConfig());
  }

  prepareChildItems(config: CreatorConfig): ItemConfig[] {
    return new FormCreator(config).getFormFields();
  }

  prepareFormCreatorConfig(): CreatorConfig {
    // A container that is no form itself has all members of its item.
    const item = this as unknown as ItemConfig;
    const form = this.formData ?? item;
    const { formId, model, manager, preInitConfig, screenView } = form;
    const metadata = this.itemType && this.itemType !== 'FORM' ? item : form;
    const mode = this.mode ?? form.mode;
    return { formId, model, manager, preInitConfig, screenView, mode, metadata };
  }

  /** Creates the cells of the children inside the element. `renderChildItems` then fills them. */
  ncollayout(parentObj: HTMLElement): void {
    const { xtype, totalColumns, formData } = this;
    this.parentObj = parentObj;
    this.childItems ??= this.createItems();
    const layout = new FormLayoutContainer({ parentObj, xtype, totalColumns, formData });
    layout.addComponentsByTableLayout(this.childItems, layout.getParent());
    layouts.set(parentObj, layout);
  }

  /** The children of a repeated row are added to the row's own index. */
  renderChildItems(parentObj?: HTMLElement, index?: number, formId?: string, row?: ItemIndex) {
    if (!parentObj) return;
    const { previewMode, designerMode, preInitConfig } = this.formManager;
    for (const item of this.childItems ?? []) {
      const { xtype = '', itemId, itemType } = item;
      if (!xtype) {
        LOGGER.error('Unknown form type registered: ', itemId, itemType);
      } else if (xtype === 'wux-widgetpanel' && previewMode) {
        this.drawWidgetPlaceholder(item, parentObj);
      } else if (unsupportedComponents.includes(xtype) && !previewMode && !designerMode) {
        LOGGER.info('Unsupported form component: ', itemId, itemType);
      } else {
        if (xtype === 'wux-tabpanel' && preInitConfig) {
          item.defaultActiveTab = preInitConfig[itemId ?? '']?.defaultActiveTab ?? null;
        }
        this.formElementsCall(item, parentObj, index, formId, row);
      }
    }
  }

  formElementsCall(
    item: ItemConfig,
    parentObj: HTMLElement,
    multiFormIndex?: number,
    multiformId?: string,
    itemIndex = this.itemIndex,
  ): void {
    if (item.xtype === 'wux-lazzypanel' && item.containerInd === 'Y') item.xtype = formPanelType;
    const parentContainer = cellOf(item, parentObj);
    if (!parentContainer || noRenderRequired.includes(item.xtype ?? '')) return;
    const { formManager } = this;
    const placement = { formManager, parentContainer, multiFormIndex, multiformId, itemIndex };
    buildItem(item, placement, this.formData ?? this.metadata);
  }

  show(): void {
    showCell(this.parentContainer, true);
  }

  hide(): void {
    showCell(this.parentContainer, false);
  }

  isVisible(): boolean {
    return isCellShown(this.parentContainer);
  }

  getComponentDOM(): HTMLElement {
    return this.parentContainer;
  }

  /**
   * Lays out the children in the element and builds them. They belong to the container's own row.
   */
  protected drawChildren(element: HTMLElement): void {
    this.ncollayout(element);
    this.renderChildItems(element, this.multiFormIndex, this.multiformId);
  }

  /**
   * A handler may close the form while the container is drawn. The drawing still needs these
   * members to finish.
   */
  protected override forgetMembers(): void {}

  private drawWidgetPlaceholder(item: ItemConfig, parentObj: HTMLElement): void {
    const { xtype, itemId, widgetId } = item;
    const insert = (markup: string) =>
      cellOf(item, parentObj)?.insertAdjacentHTML('beforeend', markup);
    drawTemplate('fdf/designerWidget.vqtpl', { xtype, itemId, widgetId }, this.whileAlive(insert));
  }
}

publish('vq.lib.FormCmpManager', FormCmpManager);
