import { missingStep } from '#kit/windows/missingStep';
import type { ToolSettings } from '../../toolkit/panel/panelTypes';
import type { ToolFlags } from '../tools/toolTable';
import type { HeaderTools, MultiViewHeader } from './headerTypes';

/** Says which tools a widget has, and runs them. */
export class ToolsPart implements HeaderTools {
  constructor(protected readonly header: MultiViewHeader) {}

  isToolsAvailable(): ToolFlags {
    return {};
  }

  getTools(): ToolSettings[] {
    return [];
  }

  getToolsMenuItems(): undefined {}

  getCustomToolsMenuItems(): undefined {}

  getPreferenceMenuItems(): undefined {}

  getSwitchChartIcon(): undefined {}

  getSwitchViewIcon(): void {}

  handleToolAction(_header: MultiViewHeader, action: string): void {
    missingStep(action, true);
  }

  handleCustomToolAction(_header: MultiViewHeader, toolId: string): void {
    missingStep(toolId, true);
  }

  widgetExpand(): void {}

  refresh(): void {}

  getToolbar(): void {}

  switchMore(): void {}

  showNoDataErrWin(): void {}

  showSimulationAlertWin(): void {}
}
