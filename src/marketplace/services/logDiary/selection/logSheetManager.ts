/*
 * Turns the shared form configuration into a live form. The constructor creates the controller and
 * adds the fixed items, so the order of its calls is the order of the items. Items for the
 * service's parameters are added only by a separate call of `prepareLogSheetItems`, and `getFM`
 * then hands over the shared values.
 */
import { publish } from '#core/registries/publish';
import { clone } from '#core/values/copy';
import type { ItemDefinition } from '#forms/contract/definition';
import type { FormManager } from '#forms/manager/formManager';
import { ownText } from '../../../common/values/ownText';
import { DynamicFormController } from '../../formBuilder/controller';
import {
  type LogSheetParameter,
  logSheetServices,
  serviceLogFormMap,
  typeMapping,
} from './logSheetConfig';

/** Builds the form of the log diary. Each manager starts a new form. */
export class LogSheetManager {
  /**
   * Read once for each manager, so a response that is set later needs a new manager.
   */
  readonly logSheetResponse = logSheetServices.logSheetResponse;
  private controller!: DynamicFormController;

  constructor() {
    this.initializeLogSheetForm();
    this.preparePreStaticItems();
    this.preparePostStaticItems();
  }

  initializeLogSheetForm(): void {
    this.controller = new DynamicFormController();
    this.controller.initializeFM(serviceLogFormMap.FormConfig);
  }

  preparePreStaticItems(): void {
    this.addItems(serviceLogFormMap.preStaticItemsConfig);
  }

  preparePostStaticItems(): void {
    this.addItems(serviceLogFormMap.postStaticItemsConfig);
  }

  getParamMapedConfig({ data_type, variable_name, display_name }: LogSheetParameter) {
    // Copied, so that no form changes the shared mapping. A data type without a mapping becomes a
    // text item.
    const item: ItemDefinition = clone(typeMapping[data_type]) ?? { itemType: 'TEXT' };
    // A parameter `$no_of_plates` gets the item ID `d$no_of_plates`.
    return { ...item, itemId: `d${variable_name}`, plainLbl: display_name };
  }

  prepareLogSheetItems(): void {
    const parameters = this.logSheetResponse?.specifications?.log_sheet_params ?? {};
    this.addItems(Object.values(parameters).map((one) => this.getParamMapedConfig(one)));
  }

  /** The form uses the shared values. Those of an earlier form stay until they are replaced. */
  getFM(values: Record<string, unknown>): FormManager {
    return this.controller.getFM(Object.assign(serviceLogFormMap.modelData, values));
  }

  private addItems(items: ItemDefinition[]): void {
    for (const item of items) {
      // The label is replaced in a copy, so the shared configuration keeps its own.
      const plainLbl = ownText(item.plainLbl ?? '');
      this.controller.addItem(item.itemType ?? '', { ...item, plainLbl });
    }
  }
}

publish('vq.zav.services.logSheetManager', LogSheetManager);
