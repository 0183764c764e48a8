import type { Feature } from '../../core/feature';
import { onlyFor } from '../../core/sessions/roles';
import type { Fields } from '../../core/transport/request';
import { checks } from './checks';
import { addressContainer, profileForms } from './forms';
import { ownProfile } from './profiles';
import { wizardDataOf } from './records';
import { profileWidgets, profileWorkspaces } from './screens';
import texts from './texts.json';
import { updateProfile } from './update';

/** Serves a seller's profile with the wizard that updates it, and the administrator's list of sellers. */
export const profile: Feature = {
  workspaces: profileWorkspaces,
  widgets: profileWidgets,
  forms: profileForms,
  formContainers: [addressContainer],
  texts,
  actions: {
    'SELLER_VIEW / SELLERPROFILE': onlyFor(['seller'], (fields: Fields, context) =>
      wizardDataOf(ownProfile(fields, context)),
    ),
    'SELLER_UPDATE / SELLERPROFILE': onlyFor(['seller'], updateProfile),
    ...checks,
  },
};
