import { vq } from '#core/root';
import { isFilePath } from '#core/values/templateFiles';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { templateAddress } from './templateConfig';

/** Starts to load the template that a view's metadata names, for the whole view or for its rows. */
export function prefetchViewTemplate(md: WidgetMetadata, framework: string): void {
  const { file, basePath } = templateAddress(md.getViewMD()?.TEMPLATE_CONFIG, framework);
  if (isFilePath(file)) vq.templateManager.createTemplate(file, undefined, basePath).prefetch();
}
