/*
 * Publishes the form modes and a direction name as `vq.form.constants`.
 */
import { publish } from '#core/registries/publish';

export const formConstants = {
  DEFAULT_FORM_MODE: 'view',
  VIEW_MODE: 'view',
  EDIT_MODE: 'edit',
  DIR_TOP: 'TOP',
} as const;

publish('vq.form.constants', formConstants);
