import { Lifetime } from '#core/components/lifetime';
import { awaitedAnswers } from '#core/server/ajax';
import { serverError } from '#core/server/answerChecks';
import { outcomeOfRecord } from '#core/server/outcome';
import { isBeingSent } from '#core/server/sentParts';
import { isEmpty, isObject } from '#core/values/kinds';
import { standWithInput } from '#forms/submission/standingForms';
import '#kit/document/formsOnScreen';
import { listen } from '#kit/document/listen';
import { marked } from './recordMarks';
import type { WebView } from './webView';

/** The ways in which the answers to business code say what has become of a change. */
interface Answer {
  OD_STATUS?: string;
  STATUS?: string;
  REPLY_TYPE?: string;
  responseCode?: string;
}

/** A request without an answer passes itself. */
function isTaken(answer: unknown): boolean {
  if (!isObject(answer) || isEmpty(answer) || answer instanceof XMLHttpRequest) return false;
  if (serverError(answer)) return false;
  const { OD_STATUS, STATUS, REPLY_TYPE = STATUS, responseCode = OD_STATUS } = answer as Answer;
  return outcomeOfRecord({ ...answer, REPLY_TYPE, responseCode }) === 'done';
}

/**
 * Has the user asked before they lose what they have entered into a view. Its buttons hand that to business code, and
 * only a change that the server has taken counts as saved. Where a view has no buttons, business code has taken each
 * entry at once.
 */
export function guardEntries(view: WebView, area: HTMLElement, buttons: string): void {
  let latest: Element | undefined;
  listen(view, area, 'change', marked.input, ({ currentTarget }) => {
    latest = currentTarget;
  });
  let awaitedBefore = 0;
  const notePress = () => {
    awaitedBefore = awaitedAnswers();
  };
  area.addEventListener('click', notePress, true);
  view.own(() => area.removeEventListener('click', notePress, true));
  listen(view, area, 'click', buttons, () => {
    // The request of an older script doesn't say that it is a change. The entries count as saved once the press has sent
    // one. Others, such as that of a widget that is still loading, say nothing about them.
    const follow = () => {
      if (awaitedAnswers() > awaitedBefore && !isBeingSent(area)) latest = undefined;
    };
    setTimeout(follow);
  });
  // What was entered is gone when the view has drawn its records again.
  const hasEntries = () => latest?.isConnected === true && area.querySelector(buttons) !== null;
  const lifetime = new Lifetime();
  view.own(() => lifetime.end());
  const handleAnswer = (answer: unknown) => {
    if (isTaken(answer)) latest = undefined;
  };
  standWithInput(Object.assign(lifetime, { getFormView: () => area, handleAnswer }), hasEntries);
}
