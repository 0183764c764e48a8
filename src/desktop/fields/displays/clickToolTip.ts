import { publish } from '#core/registries/publish';
import { registerType } from '../../toolkit/base/component';
import { Tooltip } from '../../toolkit/tips/tooltip';

/** Shows a text that is too long for its field while the user points there. A click changes nothing. */
export class ClickToolTip extends Tooltip {
  protected override derive(settings: object): object {
    return { ...super.derive(settings), anchor: 'bottom', followsPointer: true };
  }
}

registerType('ux.ClickToolTip', ClickToolTip);
publish('vq.ux.ClickToolTip', ClickToolTip);
