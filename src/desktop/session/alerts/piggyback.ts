import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { Emitter } from '../../toolkit/base/emitter';

declare global {
  interface VqUtil {
    ajaxPiggyback: Piggyback;
  }
}

const mark = '__PIGGYBACKREQUEST';

/** Tells the requests that the app sends by itself from those of the user. */
class Piggyback extends Emitter {
  /** Is true while the app asks for alerts. */
  declare isPiggyBackInprocess: boolean;
  /** Goes on with the alerts after a request. */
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
