import { getFWTemplatePath } from '#core/paths/templatePaths';
import { vq } from '#core/root';

/** The phone packages the framework's templates in one folder, whatever a caller puts before them. */
export function overrideFWTemplatePath(): void {
  vq.util.getFWTemplatePath = (_prefix, suffix) => getFWTemplatePath('fulfilment', suffix);
}
