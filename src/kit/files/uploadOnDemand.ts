import { vq } from '#core/root';
import type { Upload } from './upload';

declare global {
  interface VqRoot {
    upload: typeof upload;
  }
}

/** Only business code calls this, so the code for it is loaded at the first call. */
function upload(settings: Upload): void {
  import('./upload').then(
    (loaded) => loaded.upload(settings),
    () => settings.getResponse({ success: false }),
  );
}

vq.upload = upload;
