import '#desktop/launching/appContainerUtil';
import '#desktop/views/apps/appView';
