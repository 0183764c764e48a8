import { systemPreferences } from '#metadata/preferences/preferences';
import '#touch/page/pageFixture';

// Once a test has started a session, the page would ask every later test after some idle time whether to stay.
systemPreferences.setIdleSessionTimeoutInSeconds(3_600_000);
