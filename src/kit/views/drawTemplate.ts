import { vq } from '#core/root';

/** Calls back with the markup of a template: at once, or when the template has arrived. */
export const drawTemplate = (
  file: string,
  data: unknown,
  insert: (markup: string) => void,
  folder = vq.util.getFWTemplatePath(),
): void =>
  vq.templateManager.createTemplate(file, data, folder).getTemplate((markup) => insert(markup));
