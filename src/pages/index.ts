import '#modules/VQ_CORE';
import '#modules/VQ_CONTROLLERS';
import '#device/signOn/landingPage/landingPage';
import { registerDeviceEvents } from '#device/lifeCycle/lifeCycle';
import '#device/demonstration/pushActions';

addEventListener('load', registerDeviceEvents);
