import { widgetModel } from '#workspace/widgets/widgetModel';

declare global {
  interface MultiViewModel {
    getAppMetadata?: typeof widgetModel.getAppMetadata;
  }
}

/** Screens ask the desktop's model of its views. The phone has only the metadata of widgets. */
globalThis.QMM = {
  getViewDefinition: () => undefined,
  getAppMetadata: widgetModel.getAppMetadata,
};
