import '#core/registries/componentRegistry';

import '#core/registries/globalHandlers';
import '#core/registries/menuHandlers';
import '#core/registries/handlerRegistries';
import '#core/store/storeDataController';
import '#core/timers/taskRunner';
import '#core/timers/delayedTask';
import '#core/timers/dataLoadWait';
import '#core/communication/appMVRegistry';
