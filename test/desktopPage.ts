import { beforeAll } from 'vitest';
import { vq } from '#core/root';
import '#desktop/session/session';
import { Component } from '#desktop/toolkit/base/component';
import { QMM } from '#desktop/widgets/multiView/multiViewModel';
import '#desktop/windows/dialog';
import { systemPreferences } from '#metadata/preferences/preferences';
import { VCDM } from '#workspace/dock/dockModel';

// Once a test has loaded the code of the session, that code also sees the requests of all others. So every test has
// it, but with a time limit that is never reached.
systemPreferences.setIdleSessionTimeoutInSeconds(3_600_000);

beforeAll(() => {
  const { construct } = Component.prototype;
  const components: Component[] = [];
  Component.prototype.construct = function constructNoted(settings) {
    construct.call(this, settings);
    components.push(this);
  };
  return () => {
    QMM.construct();
    VCDM.emptyAppDock();
    VCDM.getVarnelDockItems().length = 0;
    vq.sessionManager?.setLoggingOut(true);
    vq.sessionManager?.setLoggingOut(false);
    Component.prototype.construct = construct;
    // Tests take elements off the page, but leave their components alive.
    for (const component of components) component.destroy();
  };
});
