import '#metadata/moduleLoading/touchModules';
import '#metadata/viewBase';
import '#kit/viewBase';
import '#kit/widgets/formWidgets';
import '#kit/widgets/helpHandler';
import '#touch/shell/olderScreens';
import '#touch/shell/showPreferences';
import '#touch/shell/viewport';
