import type { Form, FormContainer } from '../../builders/forms';
import type { Widget } from '../../builders/widgets';
import type { Workspace } from '../../builders/workspaces';
import type { Feature } from '../feature';
import { type Features, joinScreens } from '../join';
import { bindingSettings } from '../startUp/bindings';
import { type Settings, standardSettings } from '../startUp/preferences';
import type { Synced } from '../sync/metadataSync';
import type { User } from './user';

/** The data of one user on one server. Actions may change the settings and the workspaces. */
export interface Account {
  user: User;
  settings: Settings;
  /** What the user has changed in the settings holds from the next start of the app. */
  nextSettings: Settings;
  workspaces: Workspace[];
  widgets: Map<string, Widget>;
  forms: Map<string, Form>;
  formContainers: Map<string, FormContainer>;
}

function workspacesOf(user: User, declared: Map<string, Workspace>): Workspace[] {
  return user.workspaces.map((id) => {
    const workspace = declared.get(id);
    if (!workspace) throw new Error(`No feature declares the workspace "${id}" of ${user.name}.`);
    return workspace;
  });
}

/** By default a test's own records are not part of the sync, so that the app requests them. */
function withOwn<Item extends Synced>(declared: Map<string, Item>, own: Map<string, Item>) {
  for (const [id, item] of own) declared.set(id, { ...item, sync: item.sync ?? 'never' });
  return declared;
}

/** Opens a user's account from the features, with a test's own feature and settings on top. */
export function openAccount(
  user: User,
  features: Features,
  test: Feature & { settings?: Settings },
): Account {
  const settings = {
    ...standardSettings,
    ...bindingSettings[user.binding],
    ...user.settings,
    ...test.settings,
  };
  // Screens may differ by a setting, such as the device.
  const declared = joinScreens(features, { ...user, settings });
  const own = joinScreens({ test }, user);
  return {
    user,
    settings,
    nextSettings: {},
    workspaces: test.workspaces
      ? [...own.workspaces.values()]
      : workspacesOf(user, declared.workspaces),
    widgets: withOwn(declared.widgets, own.widgets),
    forms: withOwn(declared.forms, own.forms),
    formContainers: withOwn(declared.formContainers, own.formContainers),
  };
}
