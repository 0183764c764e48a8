// The head and every workspace need this. A workspace's module imports it, so that it stays one file.
import '#marketplace/common/defaults';
import '#marketplace/common/documents/downloads';
import '#marketplace/common/forms/lateFormBuilder';
import '#marketplace/common/linkOperations';
import '#marketplace/common/orders/summaryTemplate';
import '#marketplace/common/screens/banner';
import '#marketplace/common/screens/dialogBox';
import '#marketplace/common/screens/frame';
import '#marketplace/common/screens/incidents';
import '#marketplace/common/screens/phoneOnly';
import '#marketplace/common/screens/showCauseCheck';
import '#marketplace/common/servicesData';
import '#marketplace/common/session/logoutUser';
import '#marketplace/common/session/partnerPages';
import '#marketplace/common/templateHelpers/helpers';
import '#marketplace/common/session/errorMessage';
import '#marketplace/common/util';
