import { showErrorWin } from '#core/dialogs/errorWindow';
import { tellLostAnswer } from '#core/server/lostAnswer';
import { outcomeOf, outcomeOfFailure } from '#core/server/outcome';
import type { RequestParams } from '#core/server/requestConfig';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { decode } from '#core/values/encoding';
import { isObject } from '#core/values/kinds';
import { markupOf } from '#core/values/texts';
import type { Component } from '../toolkit/base/component';
import { type Answer, request } from '../toolkit/requests/request';
import type { ViewChange } from '../widgets/multiView/multiViewModel';

/** The answer of the server when a saved view has changed, or can't be changed. */
export interface ChangeAnswer extends ViewChange {
  SUBMIT_SUCCESS?: string;
  /** The key of a text in the framework's bundle. */
  ERR_CODE?: string;
  ERR_MESS?: string | string[];
  response?: { VALIDATION_ERROR?: string };
}

/** Reads an answer. One that can't be read gives an empty record. */
export function readAnswer<Content extends object>({ responseText }: Answer): Partial<Content> {
  try {
    const answer: unknown = decode(responseText);
    return isObject(answer) ? (answer as Partial<Content>) : {};
  } catch {
    return {};
  }
}

/** Returns the server's reasons as markup. They are texts, in which it has written character references. */
function reasonIn({ ERR_MESS, ERR_CODE = '', response }: ChangeAnswer): string {
  const reasons = [ERR_MESS || response?.VALIDATION_ERROR || []].flat();
  return reasons.map(markupOf).join('<br>') || VRB.getFWBundleValue(ERR_CODE);
}

/**
 * Sends the changes of saved views, one at a time. After a failure or a lost answer the user gets one message, and the
 * window from which the change came stays as it is.
 */
export class ChangeSender<Success extends ChangeAnswer> {
  isWaiting = false;

  constructor(private readonly isSuccess: (answer: ChangeAnswer) => answer is Success) {}

  /**
   * Sends a change. During the request the form is covered, since the user's further changes would be lost when its
   * window closes.
   */
  send(params: RequestParams, finish: (answer: Success) => void, form?: Component): void {
    if (this.isWaiting) return;
    this.isWaiting = true;
    form?.mask(frameworkText('LOADING_MSG'));
    request({
      params,
      isChange: true,
      failureMessage: false,
      success: (received) => {
        const answer = readAnswer<ChangeAnswer>(received);
        const { SUBMIT_SUCCESS: code, ERR_CODE } = answer;
        const reason = reasonIn(answer);
        if (this.isSuccess(answer)) finish(answer);
        else if (outcomeOf({ code, reason: reason || ERR_CODE }) === 'unknown') tellLostAnswer();
        else showErrorWin(reason);
      },
      failure({ status }) {
        const outcome = outcomeOfFailure({ status, readyState: XMLHttpRequest.DONE });
        if (outcome === 'unknown') tellLostAnswer();
        else showErrorWin();
      },
      callback: () => {
        this.isWaiting = false;
        form?.unmask();
      },
    });
  }
}
