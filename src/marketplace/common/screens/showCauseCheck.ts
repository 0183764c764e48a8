import { MessageBus } from '#core/bus/messageBus';
import { LOGGER } from '#core/log/logger';
import { appDetailsLoaded } from '#device/startUp/detailsRequest';
import { systemPreferences } from '#metadata/preferences/preferences';
import { getValueForKey } from '../session/settings';

/** Before the first workspace opens, the binding may not be able to show a window. */
const workspaceOpened = new Promise((resolve) => {
  MessageBus.subscribe('onWorkspaceSwitch', 'showCauseCheck', undefined, resolve);
});

/** The desktop can't draw the marketplace's templates. */
const canShowNotices = () => systemPreferences.getFramework()?.toLowerCase() !== 'ext';

/** Few sellers have notices, so the code for them loads only when the setting asks for it. */
async function checkIfAsked(): Promise<void> {
  if (getValueForKey('SCN_ACKNOWLEDGE') !== 'Y' || !canShowNotices()) return;
  const { checkNotices } = await import('../../showCause/noticeWindows');
  await checkNotices(workspaceOpened);
}

// The setting comes with the app details, which may arrive before or after this file.
appDetailsLoaded()
  .then(checkIfAsked)
  .catch((error) => LOGGER.error('The show-cause notices could not be checked.', error));
