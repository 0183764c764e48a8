import type { MultiView } from '../widgets/multiView/multiViewTypes';
import { currentLaunch } from './currentLaunch';
import type { LaunchConfiguration } from './launchConfiguration';
import { launchIcon } from './launchIcon';
import { selectRecord } from './selectRecord';
import { isValidView, isViewKnown } from './validity';

/** Runs the next step in a widget when it has been drawn, unless it ends before. */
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

/** Brings the widget into sight, and selects the record of the launch in the way that its view needs. */
export function doAppSelection(
  widget: MultiView,
  serviceId?: string,
  configuration: LaunchConfiguration = {},
): void {
  const launch = currentLaunch();
  const select = () => {
    widget.element.scrollIntoView({ block: 'nearest' });
    const [isValid, viewType] = isValidView(widget.itemId);
    if (isValid && viewType === 'CLASSIC_GRID') selectRecord(widget, serviceId, configuration);
    else if (isValid && viewType === 'APP' && serviceId) launchIcon(widget, serviceId);
    else launch.destroy();
  };
  launch.waitFor(() => isViewKnown(widget), select);
}
