import '#modules/VQ_CORE';
import '#modules/VQ_CONTROLLERS';
import '#device/signOn/landingPage/landingPage';
import { useBuild } from '#core/startup/builtScripts';
import { offerNewVersion } from '#core/startup/newVersion';
import { registerDeviceEvents } from '#device/lifeCycle/lifeCycle';
import '#device/demonstration/pushActions';

useBuild('', import.meta.url);
addEventListener('outdated', offerNewVersion);
addEventListener('DOMContentLoaded', registerDeviceEvents);
