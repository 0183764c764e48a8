import { widgetModel } from '#workspace/widgets/widgetModel';

declare global {
  interface MultiViewModel {
    getAppMetadata?: typeof widgetModel.getAppMetadata;
  }
}

/**
 * Screens for the desktop read its model of the views. The phone provides only the metadata of
 * widgets.
 */
globalThis.QMM = {
  getViewDefinition: () => undefined,
  getAppMetadata: widgetModel.getAppMetadata,
};
