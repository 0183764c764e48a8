/*
 * Builds a chart's annotation block from the JSON text that came with its data. Each record finds
 * its class through the registry, which the import of `./annotations` fills, then takes the
 * overrides stored for its id and gives one item to a single group.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { isArray, isObject } from '#core/values/kinds';
import type { ChartData } from '../chartConfig';
import type { AnnotationBlock } from '../dataSource';
import { parseEncoded } from '../parseEncoded';
import { annotationStore } from './annotationStore';
import './annotations';

/** Returns the annotations of an answer, if it has any. Unknown types are skipped. */
export function generateAnnotation(_config: unknown, data: ChartData): AnnotationBlock | undefined {
  const { CONFIG_TYPE, JSON_STRING } = data.ADDITIONAL_DATA?.JSON_DATA ?? {};
  if (CONFIG_TYPE !== 'ANNOTATION' || !JSON_STRING) return undefined;
  const records = parseEncoded(JSON_STRING);
  if (!isArray(records)) return undefined;
  const items = records.filter(isObject).flatMap((record) => {
    const Annotation = VLCR.findCmp({ ANNOTATION_TYPE: String(record.type).toUpperCase() });
    if (!Annotation) return [];
    // The store is spread last, so its fields win. The class is chosen already, so an overridden
    // `type` changes the item but not its class.
    const merged = { ...record, ...annotationStore.getDatabyId(record.id) };
    return new Annotation(merged).getAnnotationObj();
  });
  // An empty array still gives a block, whose group has no items.
  const groups = [{ showBelow: '0', id: 'firstAnnotation', items }];
  return { width: '200', height: '100', autoScale: '1', groups };
}
