import '#metadata/moduleLoading/webModules';
import '#metadata/viewBase';
import '#kit/viewBase';
import '#web/routing/breadCrumbs';
import '#web/routing/router';
import '#web/shell/applicationContainer';
import '#web/shell/onlyLayout';
import '#web/shell/viewport';
