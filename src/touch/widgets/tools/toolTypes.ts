import { plainText } from '#core/dialogs/plainText';
import type { RequestParams } from '#core/server/requestConfig';
import { frameworkText } from '#core/texts/frameworkText';
import type { AppEventRegistry } from '#workspace/widgets/appEvents';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';

export interface ToolEntry {
  /** Is the tool's name, such as "refresh". */
  qtip: string;
  /** Takes the place of the binding's own operation. */
  handler?: (...given: unknown[]) => unknown;
  /** Takes the place of the tool's usual parameters. */
  scope?: unknown;
}

/** Each tool gets those of these parameters that it needs. */
export interface ToolParameters {
  md?: ViewMetadata;
  widgetID: string;
  /** Names the element around the widget's layout. */
  layoutID?: string;
  workspaceID?: string;
  appEvents?: AppEventRegistry;
  /** A refresh sends these fields. */
  extraParams?: RequestParams;
}

/** All others that metadata may name do nothing in this binding. */
const names = ['refresh', 'help', 'collapse', 'expand', 'print', 'pdf', 'excel', 'CSV'];

/** Reads the tools that a view's metadata lists. */
export function toolsIn(list: unknown): ToolEntry[] {
  const wanted = String(list ?? '')
    .toUpperCase()
    .split(/[\s,]+/);
  return wanted.flatMap((name) => {
    const qtip = names.find((one) => one.toUpperCase() === name);
    return qtip ? [{ qtip }] : [];
  });
}

export const toolLabel = ({ qtip }: ToolEntry): string =>
  plainText(frameworkText(`${qtip.toUpperCase()}_APP_TOOL`, qtip));
