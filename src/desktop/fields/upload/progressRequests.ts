import type { RequestParams } from '#core/server/requestConfig';
import { decode } from '#core/values/encoding';
import { isObject } from '#core/values/kinds';
import type { Emitter } from '../../toolkit/base/emitter';
import { request } from '../../toolkit/requests/request';

export interface ProgressSettings {
  /** True if the server is asked how much of each upload has arrived. */
  enableProgress?: boolean;
  progressUrl?: string;
  /** In milliseconds. */
  progressInterval?: number;
  /** The names of the figures, by those that the server has for them. */
  progressMap?: Record<string, string>;
  /** The name of a second field with the number of the upload. */
  progressIdName?: string;
}

export type Figures = Record<string, number>;

const usualInterval = 1000;

/** Returns the figures of an answer, or nothing for one that has none. */
function readFigures(text: string, names: Record<string, string>): Figures | undefined {
  let answer: unknown;
  try {
    answer = decode(text);
  } catch {
    return undefined;
  }
  if (!isObject(answer) || (answer as { success?: unknown }).success !== true) return undefined;
  const figures = Object.entries(answer).flatMap(([name, value]) => {
    const own = Object.hasOwn(names, name) && names[name];
    return own ? [[own, Number.parseInt(String(value), 10)]] : [];
  });
  return Object.fromEntries(figures) as Figures;
}

/**
 * Asks the server again and again how much of an upload has arrived, until an answer has no figures. The browser tells
 * how much has gone out, so only servers of scripts are asked.
 */
export function askProgress(
  uploader: Emitter & ProgressSettings,
  progressId: number,
  take: (figures: Figures) => void,
  signal: AbortSignal,
): void {
  const { enableProgress, progressUrl: url, progressInterval = usualInterval } = uploader;
  const { progressMap = {}, progressIdName } = uploader;
  if (enableProgress !== true || !url) return;
  const params: RequestParams = {
    ...(progressIdName && { [progressIdName]: progressId }),
    APC_UPLOAD_PROGRESS: progressId,
    __PIGGYBACKREQUEST: 'Y',
    IGNORE_MASKING: 'Y',
  };
  const ask = () => {
    if (signal.aborted) return;
    request({
      url,
      params,
      signal,
      failureMessage: false,
      success({ responseText }) {
        const figures = readFigures(responseText, progressMap);
        if (!figures || signal.aborted) return;
        take(figures);
        uploader.later(progressInterval, ask);
      },
    });
  };
  uploader.later(1.5 * progressInterval, ask);
}
