import { builtFile } from '#core/startup/builtScripts';
import { prefetchScript } from '#core/startup/prefetchScript';
import { moduleList } from '../holders/moduleList';
import { downloadProvider } from './downloadProvider';
import { packagedAddress } from './packagedAddress';

/** Loads modules without running them. A later step will request them by the same keys or ids. */
export function prefetchModules(keys: string[]): void {
  for (const moduleId of downloadProvider.getMergedArray(keys)) {
    for (const address of moduleList.getJsMetaData(moduleId).split(',')) {
      if (!address) continue;
      const { href } = new URL(packagedAddress(address), document.baseURI);
      const ownFile = builtFile(href);
      prefetchScript(ownFile ?? href, ownFile !== undefined);
    }
  }
}
