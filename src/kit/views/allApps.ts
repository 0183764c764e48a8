import { showDialog } from '#core/dialogs/dialog';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { isEmpty } from '#core/values/kinds';
import { appContainers } from '#metadata/holders/appContainers';
import { requestAllApps } from './apps';

/**
 * Runs the step once all apps that the user may have are known. They are loaded from the server
 * only once.
 */
export function withAllApps(run: () => void): void {
  if (!isEmpty(appContainers.getAllApps())) {
    run();
    return;
  }
  requestAllApps((apps) => {
    appContainers.setAllApps(apps);
    run();
  });
}

export function tellOfNoApps(): void {
  showDialog({
    dialogType: 'USERDEFINED',
    dialogStyle: 'OK',
    title: frameworkText('LBL_MESSAGE'),
    message: VRB.getFWBundleValue('LBL_APP_NOT_FOUND'),
  });
}
