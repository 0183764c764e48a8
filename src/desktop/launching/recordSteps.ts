import type { MultiView } from '../widgets/multiView/multiViewTypes';
import { currentLaunch } from './currentLaunch';
import type { LaunchConfiguration } from './launchConfiguration';
import { launchIcon } from './launchIcon';
import { selectRecord } from './selectRecord';
import { isValidView, isViewKnown } from './validity';

/** Goes on in a widget once that is drawn, and no further than it lives. */
export function timeGridLoad(
  widget: MultiView,
  serviceId?: string,
  configuration?: LaunchConfiguration,
): void {
  const launch = currentLaunch();
  launch.listen(widget, 'destroy', () => launch.destroy());
  const goOn = () => doAppSelection(widget, serviceId, configuration);
  launch.waitFor(() => widget.rendered, goOn);
}

/** Selects what the launch is for, in the way of the view that the widget shows. */
export function doAppSelection(
  widget: MultiView,
  serviceId?: string,
  configuration: LaunchConfiguration = {},
): void {
  const launch = currentLaunch();
  const select = () => {
    const [isValid, viewType] = isValidView(widget.itemId);
    if (isValid && viewType === 'CLASSIC_GRID') selectRecord(widget, serviceId, configuration);
    else if (isValid && viewType === 'APP' && serviceId) launchIcon(widget, serviceId);
    else launch.destroy();
  };
  launch.waitFor(() => isViewKnown(widget), select);
}
