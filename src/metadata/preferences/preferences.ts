import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { notes } from './notes';
import { allSettings, settingHolder } from './settingHolder';
import { systemSettings } from './systemSettings';
import { userSettings } from './userSettings';

const menuPanelHeights: Record<string, number | undefined> = Object.create(null);

const user = settingHolder(userSettings);

/** Holds the signed-in user's preferences. */
export const preferences = {
  ...user,
  ...allSettings(user, userSettings),
  ...notes,
  setApplicaionLayout: user.setLayout,
  getMenuPanelHeightByWorkspaceId: (workspaceId: string) => menuPanelHeights[workspaceId],
  setMenuPanelHeightByWorkspaceId(workspaceId: string, height: number): void {
    menuPanelHeights[workspaceId] = height;
  },
};

const system = settingHolder(systemSettings);

/** Holds the settings of the installation. */
export const systemPreferences = {
  ...system,
  ...allSettings(system, systemSettings),
  /** Callers compare the flag with "true". */
  setHybrid: (isHybrid: boolean | string) => system.setHybrid(String(isHybrid)),
};

/**
 * A server may be newer than the app. Its script has to get past a setting that this version does not know, or the
 * settings after that would be missing, too.
 */
const forScripts = <Holder extends object>(holder: Holder, holderName: string): Holder =>
  new Proxy(holder, {
    get: (known, name) =>
      name in known || !String(name).startsWith('set')
        ? Reflect.get(known, name)
        : () => LOGGER.warn(`${holderName} has no ${String(name)}, so this setting has no effect.`),
  });

vq.preferences = forScripts(preferences, 'vq.preferences');
vq.systempreferences = forScripts(systemPreferences, 'vq.systempreferences');
