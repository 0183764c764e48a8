import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { Emitter } from '../../toolkit/base/emitter';

declare global {
  interface VqUtil {
    ajaxPiggyback: Piggyback;
  }
}

const mark = '__PIGGYBACKREQUEST';

/** Marks the requests that the app sends by itself, to tell them from those of the user. */
class Piggyback extends Emitter {
  /** True while the app requests alerts. */
  declare isPiggyBackInprocess: boolean;
  /** Requests the alerts after another request. */
  declare piggybackCallback: () => void;

  isPiggybackRequest({ params }: { params?: RequestParams }): boolean {
    return params?.[mark] === 'Y';
  }

  generatePiggybackRequest<Params extends RequestParams>(params: Params): Params {
    return Object.assign(params, { [mark]: 'Y' });
  }
}

export const piggyback = new Piggyback();
piggyback.isPiggyBackInprocess = false;

vq.util.ajaxPiggyback = piggyback;
