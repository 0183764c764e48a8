/*
 * Shows a banner with the outcome of signing a contract at the top of the content area. A stored
 * result comes in through showStoredResult, which clears the storage and hands the text to
 * takeResult together with the published showeSignResponse. Other code can call that published
 * function with a result object directly. The drawing itself is done by showResult, which replaces
 * an earlier banner and clears the stored entry as well.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { partWithId } from '#kit/document/elements/partWithId';
import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { publishOperations } from '../../common/publishOperations';
import '../../common/screens/banner.css';
import { ownText } from '../../common/values/ownText';
import { takeResult } from '../payment/pageResult';
import './signingResult.css';

/** The result that the signing service writes. */
export interface SigningResult {
  status?: string;
  message?: string;
  orderNo?: string;
}

export const resultKey = 'conesignresp';

/**
 * A missing status becomes the text "UNDEFINED" and so counts as failed, while "success" in any
 * letter case counts as signed.
 */
export const isSigned = ({ status }: SigningResult): boolean =>
  String(status).toUpperCase() === 'SUCCESS';

const usualText = (result: SigningResult): string =>
  ownText(
    isSigned(result)
      ? 'Contract e-signed and accepted successfully.'
      : 'Contract e-Sign failed. Please try again later.',
  );

function forgetResult(): void {
  for (const storage of [localStorage, sessionStorage]) storage.removeItem(resultKey);
}

/** Shows the result of signing a contract above the screen. */
function showResult(result?: SigningResult): void {
  if (!result) return;
  const kind = isSigned(result) ? 'success' : 'danger';
  const banner = $(`
    <div id="e-sign-response" class="e-sign-response alert alert-${kind} alert-dismissible flyover-bottom" role="alert">
      <button type="button" class="close vq-icon-button flaticon-close" data-dismiss="alert">x</button>
      <span><b></b> </span>
    </div>`);
  banner.find('b').text(result.orderNo ?? '');
  // An empty message also falls back to the usual text. In a text node, markup in the message
  // shows as plain characters.
  banner.find('span').append(document.createTextNode(result.message || usualText(result)));
  const close = banner.find('button').attr('aria-label', frameworkText('LBL_CLOSE', 'Close'));
  close.on(
    'click',
    onFirstTap(() => {
      banner.remove();
      dropSecondTap();
    }),
  );
  // The old banner has to go before the new one enters the document, since both carry the same id.
  partWithId('e-sign-response').remove();
  partWithId('CONTENT_DIV').prepend(banner);
  window.scrollTo(0, 0);
  forgetResult();
}

export const { showeSignResponse } = publishOperations({ showeSignResponse: showResult });

/** Shows the signing service's result once, after a browser has returned from there. */
export function showStoredResult(text: string): void {
  forgetResult();
  takeResult(text, showeSignResponse);
}
