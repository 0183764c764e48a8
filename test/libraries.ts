import { loadCleaner } from '../src/kit/document/cleaner';
import { loadPlacing } from '../src/kit/responsive/placing';
import { loadCompiler } from '../src/workspace/templates/engine';

// In the app they come after the first screen.
await Promise.all([loadPlacing(), loadCleaner(), loadCompiler()]);
