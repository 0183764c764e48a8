import { systemPreferences } from '#metadata/preferences/preferences';
import '#touch/page/pageFixture';

// Once a test has begun a session, the page would ask each later one that is idle for a while whether to stay.
systemPreferences.setIdleSessionTimeoutInSeconds(3_600_000);
