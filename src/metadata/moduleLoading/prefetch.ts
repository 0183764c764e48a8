import { prefetchScript } from '#core/startup/prefetchScript';
import { moduleList } from '../holders/moduleList';
import { downloadProvider } from './downloadProvider';
import { packagedAddress } from './packagedAddress';

/** Fetches, without running them, the modules that a later step will ask for under these keys or ids. */
export function prefetchModules(keys: string[]): void {
  for (const moduleId of downloadProvider.getMergedArray(keys)) {
    for (const address of moduleList.getJsMetaData(moduleId).split(',')) {
      if (address) prefetchScript(packagedAddress(address));
    }
  }
}
