/*
 * Wraps the callbacks of a view's requests so that a failed load is told in the view, and the next
 * answer ends that notice before the caller takes it.
 */
import { noticeIn } from '#kit/document/notices/noticeIn';
import { FailedLoad } from '#kit/widgets/failedLoad';
import type { Panel } from '../../toolkit/panel/panel';
import { NewestRequest } from '../../toolkit/requests/newestRequest';

/** Requests the records of a view, which says so if they do not come. */
export class RecordRequest {
  private readonly newest: NewestRequest;
  private readonly failedLoad: FailedLoad;

  /**
   * The default place is a function, so `view.body` is read when it is called and not here.
   */
  constructor(view: Panel, load: () => void, getPlace = () => view.body) {
    this.newest = new NewestRequest(view);
    this.failedLoad = new FailedLoad(view, noticeIn(getPlace), load);
  }

  send({ take, fail, ...options }: Parameters<NewestRequest['send']>[0]): void {
    this.newest.send({
      ...options,
      mustHave: 'response',
      take: (answer) => {
        this.failedLoad.end();
        take(answer);
      },
      // The caller handles the failure first, and the notice comes after it.
      fail: (answer) => {
        fail(answer);
        this.failedLoad.tell();
      },
    });
  }
}
