import '#modules/VQ_CORE';
import '#modules/VQ_CONTROLLERS';
import '#modules/VQ_METADATA_JS';
import '#modules/VQ_RESOURCE_BUNDLE_JS';
import '#modules/VQ_TEMPLATE';
import '#modules/jqtbs_VQ_VIEW_BASE';
import '#device/display/formatData';
import '#device/login/logout';
import { container } from '#device/container/container';
import { registerDeviceEvents } from '#device/lifeCycle/lifeCycle';
import { onDeviceReadyApp } from '#device/startUp/homePage';
import '#device/demonstration/pushActions';

addEventListener('load', () => {
  registerDeviceEvents();
  container.on('deviceready', onDeviceReadyApp);
});
