import { frameworkText } from '#core/texts/frameworkText';
import { partWithId } from '#kit/document/elements/partWithId';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { widgets } from '#workspace/widgets/widgets';
import { ownText } from '../values/ownText';
import './banner.css';

const changed = 'The order status has been changed successfully!';

/** Returns the default text for a banner of this kind. */
export const usualText = (kind: string): string =>
  kind === 'success' ? ownText(changed) : frameworkText('SYSERROR');

/** Some workspaces have a widget for messages. It shows one at a time. */
const messageWidget = () => widgets.getWidget('ZAV_EMPTY_APP');

function messageArea(): JQuery {
  const widget = messageWidget();
  if (!widget) return partWithId('div_0');
  widget.show();
  return (widget.widgetObject.widgetDOM as JQuery).find('[data-content="empty_content"]').empty();
}

/**
 * Shows a text above the screen until the user closes it, or until the next one shows. Its kind may come from an
 * address.
 */
export function showSuccessMessage(text?: string, kind = 'success'): void {
  const mark = kind.replace(/[^a-z\d-]/gi, '');
  const banner = $(`
    <div class="zav-banner">
      <div class="alert alert-${mark} alert-dismissable" role="alert">
        <i class="fa fa-${mark}" aria-hidden="true"></i>
        <button type="button" class="close vq-icon-button flaticon-close" data-dismiss="alert">x</button>
        <span></span>
      </div>
    </div>`);
  banner.find('span').text(text || usualText(kind));
  const close = banner.find('button').attr('aria-label', frameworkText('LBL_CLOSE', 'Close'));
  close.on(
    'click',
    onFirstTap(() => {
      banner.remove();
      // Its empty frame would look like a field.
      messageWidget()?.hide();
      dropSecondTap();
    }),
  );
  const area = messageArea();
  area.children('.zav-banner').remove();
  area.prepend(banner);
}

/** Scrolls up to the banner too, since the user may have scrolled away from it. */
export function showResultBanner(text?: string, kind?: string): void {
  showSuccessMessage(text, kind);
  document.querySelector('.zav-banner')?.scrollIntoView({ block: 'center' });
}

Object.assign(globalThis, { showSuccessMessage });
