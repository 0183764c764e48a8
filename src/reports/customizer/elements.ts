import { ownGlobal } from '#core/values/ownGlobal';
import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import { type Template, templates } from '#workspace/templates/engine';
import type { Configuration } from './configuration';

type WithBaseId = Pick<Configuration, 'baseId'>;

/** Returns the panel's element whose id is the base id with this ending, if it exists. */
export const partOf = ({ baseId }: WithBaseId, ending: string): JQuery =>
  partWithId(baseId + ending);

export const panelOf = (config: WithBaseId): JQuery => partOf(config, '_customizationBasePanel');

/** The functions that build rows return them at once, so the templates load together with the module. */
export function draw(file: string, data: object): JQuery {
  const template = templates[file.replace('.vqtpl', '')] as Template;
  return $(template(data).trim());
}

/** Tells the desktop that one of our fields has the focus. Other bindings don't need this. */
export function noteFocus(): void {
  if (ownGlobal('FormFieldFocused') !== undefined) globalThis.FormFieldFocused = true;
}
