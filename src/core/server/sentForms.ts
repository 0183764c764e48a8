import type { RequestConfig } from './requestConfig';

export type SentRequest = Pick<RequestConfig, 'isChange' | 'sentForms' | 'syncMode'>;

/** The code of forms replaces these operations when it loads. Before, there is nothing to keep. */
export const sentForms = {
  /**
   * Call this before a request is sent, and the returned function at its end, with the answer. A request without one
   * passes itself.
   */
  hold:
    (_request: SentRequest): ((answer?: unknown) => void) =>
    () => {},
  /**
   * Returns a callback whose requests count as sent from where the user has pressed until now, even if they have gone on
   * to another form before it runs.
   */
  withinStep: <Given extends unknown[]>(callback: (...given: Given) => void) => callback,
  /** Returns whether this part of the page can't be closed yet. */
  mustStay: (_part: Element): boolean => false,
};
