import type { User } from '../core/sessions/user';
import { type WidgetParts, widget } from './widgets';

/** Returns the path by which metadata names one of the marketplace's templates. */
export const templateFile = (name: string) => `templates/zav/fulfilment/${name}.vqtpl`;

/** Returns the one of a pair, such as two names of templates, that suits the user's device. */
export const forDevice = <Value>({ settings }: User, desktop: Value, phone: Value): Value =>
  settings?.setDevice === 'D' ? desktop : phone;

/** A tile whose template has a heading of its own stands in a frame without one. */
export const withoutHeader = { base: { WIDGET_HEADER_IND: 'N' } };

/** Builds a widget that one of the marketplace's templates draws. */
export const templateTile = (id: string, name: string, { view, ...parts }: WidgetParts = {}) =>
  widget(id, 'TEMPLATE', {
    ...parts,
    view: { VIEW_DISPLAY_NM: `LBL_${id}`, TEMPLATE_CONFIG: templateFile(name), ...view },
  });
