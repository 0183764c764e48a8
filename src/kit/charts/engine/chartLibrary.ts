import type { Owner } from '#core/components/lifetime';
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import type { ChartComponent } from '../chartConfig';

type Engine = Pick<ChartComponent, 'config'>;

const criteriaOf = ({ config }: Engine) =>
  ({ VIEW_TYPE: 'CHART', CHART_TYPE: config.chartType, CHART_LIB: config.chartLib }) as const;

/** Returns a new component for the engine's type of chart, if its library has loaded and has one. */
export function componentFor(engine: Engine): ChartComponent | undefined {
  const criteria = criteriaOf(engine);
  return (VLCR.findCmp(criteria) && VLCR.createInstance(criteria, engine)) ?? undefined;
}

/** Loads the library and draws, unless the build has ended by then. */
export function drawWithLibrary(build: Owner, engine: Engine, onDrawn: () => void): void {
  const key = `${engine.config.chartLib}_CHART_LIB`;
  const { downloadProvider } = vq;
  const isOurs = downloadProvider.isVarnelDefaultConstant(key);
  const draw = build.whileAlive(() => {
    const component = componentFor(engine);
    const { chartType } = engine.config;
    if (!component) {
      LOGGER.debug(`Unrecognized Chart Type ${chartType}`);
      return;
    }
    LOGGER.debug(`1. MV_Charts Now rendering ${chartType}`);
    component.renderChart();
    // A handler of the drawing's events may have closed the widget.
    if (!build.hasEnded) onDrawn();
  });
  const modules = isOurs ? downloadProvider.getConstant(key) : `USER_${key}`;
  WUXDOWNLOADMGR.requestScripts(modules, draw, 'js', engine);
}
