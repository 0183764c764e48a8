import '#modules/VQ_CORE';
import '#modules/VQ_CONTROLLERS';
import '#modules/VQ_METADATA_JS';
import '#modules/VQ_RESOURCE_BUNDLE_JS';
import '#modules/VQ_TEMPLATE';
import '#modules/jqtbs_VQ_VIEW_BASE';
import '#device/display/formatData';
import '#device/login/logout';
import { openHomePage } from '#device/startUp/homePage';
import '#device/demonstration/pushActions';

// The page shows this notice if its scripts do not come. From here on they tell of failures themselves.
document.querySelector('#START_FAILURE')?.remove();

addEventListener('load', () => openHomePage('jqtbs'));
