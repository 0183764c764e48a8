import { getFWTemplatePath } from '#core/paths/templatePaths';
import { vq } from '#core/root';

/**
 * In the phone's package, the framework's templates are in one folder, whatever prefix a caller
 * adds.
 */
export function overrideFWTemplatePath(): void {
  vq.util.getFWTemplatePath = (_prefix, suffix) => getFWTemplatePath('fulfilment', suffix);
}
