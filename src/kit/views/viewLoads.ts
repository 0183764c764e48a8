import type { Owner } from '#core/components/lifetime';
import { LOGGER } from '#core/log/logger';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { ajax } from '#core/server/ajax';
import type { RequestParams } from '#core/server/requestConfig';
import { type ListValue, listValueIn } from '#core/store/listAnswer';
import type { Fields } from '#core/store/storeRecord';
import type { FailedLoad } from '../widgets/failedLoad';

/** The element shows the text until the answer arrives. */
interface Wait {
  element: object;
  text: string;
}

/** Loads the records of a view, and says so if they do not come. Only the newest request counts. */
export class ViewLoads<Row = Fields> {
  private newest?: RequestParams;

  constructor(
    private readonly view: Owner,
    private readonly failedLoad: FailedLoad | undefined,
    /** Names the view in the log. */
    private readonly kind: string,
  ) {}

  load(params: RequestParams, take: (value: ListValue<Row>) => void, wait?: Wait): void {
    const { view, failedLoad, kind } = this;
    this.newest = params;
    if (wait) VQLOADMASKMANAGER.initiateLoadMask(wait.element, wait.text, wait.element);
    ajax({
      params,
      // The phone would cover the whole page, too.
      isGlobalMaskReq: !wait,
      mustHave: 'response',
      success: view.whileAlive((answer) => {
        if (this.newest !== params) return;
        failedLoad?.end();
        take(listValueIn<Row>(answer));
      }),
      error: (request) => LOGGER.error(`Error on ${kind} View`, request.status),
      complete: () => {
        if (wait) VQLOADMASKMANAGER.hideLoadMask(wait.element, wait.element);
        if (this.newest === params) failedLoad?.tell();
      },
    });
  }
}
