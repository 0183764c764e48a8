import type { Owner } from '#core/components/lifetime';
import { LOGGER } from '#core/log/logger';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { ajax } from '#core/server/ajax';
import type { RequestParams } from '#core/server/requestConfig';
import { type ListValue, listValueIn } from '#core/store/listAnswer';
import type { FailedLoad } from '../widgets/failedLoad';
import type { HierarchyNode } from './hierarchy';

interface LoadingView extends Owner {
  failedLoad: FailedLoad;
  /** Draws what has come from the server. */
  take(value: ListValue<HierarchyNode>): void;
}

/** The element shows the text until the answer arrives. */
interface Wait {
  element: object;
  text: string;
}

/** Loads the records of a hierarchy. Only the answer to the newest request reaches the view. */
export class HierarchyLoads {
  private newest?: RequestParams;

  constructor(
    private readonly view: LoadingView,
    /** Names the view in the log. */
    private readonly kind: string,
  ) {}

  load(params: RequestParams, wait?: Wait): void {
    const { view } = this;
    const { failedLoad } = view;
    this.newest = params;
    if (wait) VQLOADMASKMANAGER.initiateLoadMask(wait.element, wait.text, wait.element);
    ajax({
      params,
      isGlobalMaskReq: false,
      needsBody: true,
      success: view.whileAlive((answer) => {
        if (this.newest !== params) return;
        failedLoad.end();
        view.take(listValueIn<HierarchyNode>(answer));
      }),
      error: (request) => LOGGER.error(`Error on ${this.kind} View`, request.status),
      complete: () => {
        if (wait) VQLOADMASKMANAGER.hideLoadMask(wait.element, wait.element);
        if (this.newest === params) failedLoad.tell();
      },
    });
  }
}
