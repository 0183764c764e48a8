import { page } from '../server/page';
import type { RequestConfig } from '../server/requestConfig';

type SentRequest = Pick<RequestConfig, 'isChange' | 'sentForms' | 'syncMode'>;

/**
 * Keeps users from losing what they have entered, and what they are sending. `src/kit/leaving/answers.ts` gives the answers
 * once a page has fields. Before, there is nothing to lose.
 */
export interface Leaving {
  /**
   * May the user leave this part of the page? If this returns true, the step must not go on: the user is sending something
   * from there, or is asked whether to lose what they have entered. The step runs later, if they agree to that. One to
   * another workspace has no part, and one that leaves the page names the document's element. Without `isOwnStep`, the
   * latest press tells whether the step is the user's own.
   */
  isHeldBack(step: () => void, part?: Element, isOwnStep?: boolean): boolean;

  /** Would anything be lost if code drew something in place of this part? */
  holdsEntries(part: Element): boolean;

  /** What would be lost with the page? Returns a text for the user, or an empty one. */
  lossNotice(): string;

  /** Loads the page anew for the user, who is asked first if they would lose something. */
  renew(): void;

  /** Runs the step that leads back to the landing page after the end of the session. The user is asked first, too. */
  leaveAfterEnd(step: () => void): void;

  /**
   * Goes back to the first entry of this page in the browser's history, and runs the callback there. The session may be over
   * before the page has fields, so `historySteps.ts` answers this by itself.
   */
  toFirstEntry(next: () => void): void;

  /**
   * Resolves once the user isn't being asked whether to lose their entries. Call this after a wait and before a step that
   * can't be taken back, or that opens another page over the question. Then look whether the step is still wanted.
   */
  untilAnswered(): Promise<void>;

  /**
   * What is being sent from here? Call this before a request is sent, and the returned function at its end, with the answer.
   * A request without one passes itself. Until then, the forms from which a change is sent are locked.
   */
  beginRequest(request: SentRequest): (answer?: unknown) => void;

  /**
   * Returns a callback whose steps and requests count as following from where the user has pressed until now, even if they
   * have gone on to another form before it runs.
   */
  withinStep<Given extends unknown[]>(
    callback: (...given: Given) => void,
  ): (...given: Given) => void;
}

export const leaving: Leaving = {
  isHeldBack: () => false,
  holdsEntries: () => false,
  lossNotice: () => '',
  renew() {
    page.reload();
  },
  leaveAfterEnd: (step) => step(),
  toFirstEntry: (next) => next(),
  untilAnswered: async () => {},
  beginRequest: () => () => {},
  withinStep: (callback) => callback,
};

/** Runs a step at once, or when the user agrees to that. */
export function takeStep(...[step, ...place]: Parameters<Leaving['isHeldBack']>): void {
  if (!leaving.isHeldBack(step, ...place)) step();
}
