import '#modules/VQ_CORE';
import '#modules/VQ_CONTROLLERS';
import '#modules/VQ_METADATA_JS';
import { registerDeviceEvents } from '#device/lifeCycle/lifeCycle';
import { openLoginPage } from '#device/login/loginPage';
import '#device/demonstration/pushActions';

addEventListener('load', () => {
  registerDeviceEvents();
  openLoginPage();
});
