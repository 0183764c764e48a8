import { needs } from '#core/needs';
import type { RequestParams } from '#core/server/requestConfig';
import { postInNewWindow } from '../document/frames/postInNewWindow';
import { whenLoaded } from '../windows/failedModule';

/**
 * Posts fields for a document, and opens it. A browser does both in a new window. The phone's web view can show no
 * document, so there the app fetches it. The promise then settles once the document is saved.
 */
export function postForDocument(url: string, fields: RequestParams): Promise<unknown> | undefined {
  if (needs.isHybrid) {
    return whenLoaded('The download', import('./postFromPhone'), ({ postFromPhone }) =>
      postFromPhone(url, fields),
    );
  }
  postInNewWindow(url, fields);
  return undefined;
}
