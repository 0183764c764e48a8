import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import type { ToolConfiguration } from '#workspace/contract/widgetFrame';

/** Lets the user reshape a chart. The panel comes with a module of its own. */
export function openCustomizer(configuration: ToolConfiguration): void {
  WUXDOWNLOADMGR.requestScripts(vq.downloadProvider.getConstant('CUSTOMIZER_SRC'), () => {
    // The mask of the page keeps the focus, and goes after this callback.
    queueMicrotask(() => {
      VLCR.createInstance({ compName: 'customizationBasePanel' }, configuration);
    });
  });
}
