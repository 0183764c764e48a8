/*
 * Starts the login page: once the document is parsed, the device events are registered and then
 * the page opens. An "outdated" event on the window offers a new version.
 */
import '#modules/VQ_CORE';
import '#modules/VQ_CONTROLLERS';
import '#modules/VQ_METADATA_JS';
import { useBuild } from '#core/startup/builtScripts';
import { offerNewVersion } from '#core/startup/newVersion';
import { registerDeviceEvents } from '#device/lifeCycle/lifeCycle';
import { openLoginPage } from '#device/login/loginPage';
import '#device/demonstration/pushActions';

useBuild('', import.meta.url);
addEventListener('outdated', offerNewVersion);
addEventListener('DOMContentLoaded', () => {
  registerDeviceEvents();
  openLoginPage();
});
