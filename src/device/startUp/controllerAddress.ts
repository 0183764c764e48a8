import { getDomainUrl } from '../settings/settings';

export const controllerAddress = (): string => `${getDomainUrl()}WidgetControllerServlet`;
