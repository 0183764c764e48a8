import { vq } from '#core/root';
import { isFilePath } from '#core/values/templateFiles';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { templatePlace } from './templateConfig';

/** Begins to fetch the template that a view's metadata names, for the view itself or for its rows. */
export function prefetchViewTemplate(md: WidgetMetadata, framework: string): void {
  const { file, basePath } = templatePlace(md.getViewMD()?.TEMPLATE_CONFIG, framework);
  if (isFilePath(file)) vq.templateManager.createTemplate(file, undefined, basePath).prefetch();
}
