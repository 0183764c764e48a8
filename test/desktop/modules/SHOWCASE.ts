/*
 * Starts the showcase page: it adds the framework's texts, takes the text direction from the
 * address, and opens the showcase once the three loaders are done.
 */
import '#modules/ext_VQ_VIEW_BASE';
import { VRB } from '#core/texts/resourceBundle';
import { loadCleaner } from '#kit/document/markup/cleaner';
import { loadPlacing } from '#kit/responsive/placing';
import { commonTexts } from '#server/features/commonTexts/index';
import { loadCompiler } from '#workspace/templates/engine';
import { openShowcase } from '../showcase/showcase';

declare global {
  /** Lets tests build the page anew. */
  var showcase: { open: typeof openShowcase };
}

async function start(): Promise<void> {
  VRB.addBundle(VRB.getFWBundleKey(), commonTexts.texts?.framework ?? {});
  document.dir = new URLSearchParams(location.search).get('dir') ?? 'ltr';
  await Promise.all([loadCleaner(), loadPlacing(), loadCompiler()]);
  // Set only after loading, so a test that finds it can open the showcase at once.
  globalThis.showcase = { open: openShowcase };
  openShowcase();
}

void start();
