import { loadCleaner } from '#kit/document/cleaner';
import { loadPlacing } from '#kit/responsive/placing';
import { loadCompiler } from '#workspace/templates/engine';

// In the app they come after the first screen.
await Promise.all([loadPlacing(), loadCleaner(), loadCompiler()]);
