import '../modules/VQ_CORE';
import '../modules/VQ_CONTROLLERS';
import '../device/demonstration/pushActions';
import '../device/signOn/landingPage/landingPage';
import { registerDeviceEvents } from '../device/lifeCycle/lifeCycle';

addEventListener('load', registerDeviceEvents);
