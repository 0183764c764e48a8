import { runSafely } from '#core/log/runSafely';
import type { Component } from '../../toolkit/base/component';
import type { WidgetPanel } from '../widget';

interface WidgetContent extends Component {
  mvConf?: { mvh?: { refresh?(): void } };
}

/** Fits the content of a widget into the column to which it has been moved. */
export function tellOfDrop(widget?: WidgetPanel): void {
  const content = widget?.items[0] as WidgetContent | undefined;
  content?.fireEvent('validdrop');
  runSafely(() => content?.mvConf?.mvh?.refresh?.());
}
