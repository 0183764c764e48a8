import type { User } from '../core/sessions/user';
import { type WidgetParts, widget } from './widgets';

/** Returns the path of one of the marketplace's templates, as metadata has it. */
export const templateFile = (name: string) => `templates/zav/fulfilment/${name}.vqtpl`;

/** Returns the value for the user's device, such as the name of a template. */
export const forDevice = <Value>({ settings }: User, desktop: Value, phone: Value): Value =>
  settings?.setDevice === 'D' ? desktop : phone;

/** For a tile whose template has a heading of its own. */
export const withoutHeader = { base: { WIDGET_HEADER_IND: 'N' } };

/** Builds a widget that is drawn by one of the marketplace's templates. */
export const templateTile = (id: string, name: string, { view, ...parts }: WidgetParts = {}) =>
  widget(id, 'TEMPLATE', {
    ...parts,
    view: { VIEW_DISPLAY_NM: `LBL_${id}`, TEMPLATE_CONFIG: templateFile(name), ...view },
  });
