import { showErrorWin } from '../dialogs/errorWindow';
import { resetContent } from '../dialogs/resetContent';
import { VQLOADMASKMANAGER } from '../masks/loadMaskManager';
import { needs } from '../needs';
import { vq } from '../root';
import { isBoolean } from '../values/kinds';
import { isSessionExpired, isUsable, serverError } from './answerChecks';
import type { FilterChain } from './filterChain';
import { tellLostAnswer } from './lostAnswer';
import { outcomeOfFailure } from './outcome';
import { page } from './page';
import { resetContentStatus } from './platformRequest';
import type { PreparedRequest } from './requestConfig';
import { leaveSession } from './sessionEnd';

declare global {
  interface VqRoot {
    AjaxManager: typeof AjaxManager;
  }
}

/** Checks the answer to a request before the caller gets it. */
export class AjaxManager {
  constructor(
    private config: PreparedRequest,
    readonly started: { stop: boolean },
    private readonly chain: FilterChain,
    private readonly request: XMLHttpRequest,
  ) {}

  /** Returns whether an answer says nothing but that the server knows no session for the request. */
  isRefusal(answer: unknown, config: PreparedRequest): boolean {
    if (config.keepsToken || this.request.status === resetContentStatus) return false;
    return isSessionExpired(answer) && !shownError(answer, config);
  }

  afterLoad(answer: unknown, config: PreparedRequest): void {
    VQLOADMASKMANAGER.hideLoadMask(config);
    const error = shownError(answer, config);
    // Without a body, the answer is the request itself.
    const content = answer === this.request ? undefined : answer;
    try {
      if (this.request.status === resetContentStatus) this.resetContent(answer, config);
      else if (error) showErrorWin(error);
      else if (this.isRefusal(answer, config)) leaveSession();
      else if (!isUsable(content, config)) this.requestFailure(this.request);
      else {
        this.chain.post({ resp: answer, config }, config);
        config.postSuccess?.(answer);
      }
    } finally {
      unmaskWorkspace();
    }
  }

  beforeLoad(config: PreparedRequest): void {
    this.config = config;
  }

  /** Shows nothing while the page is about to reload. */
  requestFailure(request: XMLHttpRequest): void {
    const { config } = this;
    VQLOADMASKMANAGER.hideLoadMask(config);
    if (resetContent.getCounter() > 0) return;
    const { status, readyState } = request;
    const wanted = config.invokeFailure?.call(this, config, config.params, status, readyState);
    const isTold = config.failureMessage === true && (!isBoolean(wanted) || wanted);
    const isLost = isTold && config.isChange && outcomeOfFailure(request) === 'unknown';
    if (isLost) tellLostAnswer();
    else if (isTold) showErrorWin();
    this.chain.post({ resp: request }, config);
    // The callbacks would speak of a failure, although the change may have been made.
    if (isLost) return;
    config.error?.(request);
    config.failure?.(request);
  }

  private resetContent(answer: unknown, config: PreparedRequest): void {
    this.request.abort();
    resetContent.setCounter();
    this.chain.post({ resp: answer, config }, config);
    page.reload();
  }
}

const shownError = (answer: unknown, { failureMessage }: PreparedRequest) =>
  failureMessage === true ? serverError(answer) : undefined;

/** The desktop covers a whole workspace while it loads. */
function unmaskWorkspace(): void {
  const element = needs.workspace.getWorkspaceComponent()?.el;
  if (element?.isMasked?.()) element.unmask?.();
}

vq.AjaxManager = AjaxManager;
