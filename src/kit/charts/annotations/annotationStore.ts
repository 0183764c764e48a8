import { publish } from '#core/registries/publish';

const overrides = new Map<string, Record<string, unknown>>();

/** Business code sets fields here to move or recolour an annotation before its chart is drawn. */
export const annotationStore = {
  setData(id: string, field: string, value: unknown): void {
    overrides.set(String(id), { ...annotationStore.getDatabyId(id), [field]: value });
  },
  getDatabyType: (id: string, field: string): unknown => annotationStore.getDatabyId(id)[field],
  getDatabyId: (id: unknown): Record<string, unknown> => overrides.get(String(id)) ?? {},
};

publish('varnel.chart.annotationStore', annotationStore);
