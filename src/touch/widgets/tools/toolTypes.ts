import { plainText } from '#core/dialogs/plainText';
import type { RequestParams } from '#core/server/requestConfig';
import { frameworkText } from '#core/texts/frameworkText';
import type { AppEventRegistry } from '#workspace/widgets/appEvents';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';

export interface ToolEntry {
  /** The tool's name, such as "refresh". */
  qtip: string;
  /** Runs in place of the binding's own operation. */
  handler?: (...given: unknown[]) => unknown;
  /** The handler gets this in place of the usual parameters. */
  scope?: unknown;
}

/** The parameters of all tools. Each tool gets only those that it needs. */
export interface ToolParameters {
  md?: ViewMetadata;
  widgetID: string;
  /** The id of the element around the widget's layout. */
  layoutID?: string;
  workspaceID?: string;
  appEvents?: AppEventRegistry;
  /** A refresh sends these fields. */
  extraParams?: RequestParams;
}

/** Any other tool that metadata may name does nothing in this binding. */
export const toolNames = ['refresh', 'help', 'collapse', 'expand', 'print', 'pdf', 'excel', 'CSV'];

/** Reads the tools that a view's metadata lists. */
export function toolsIn(list: unknown): ToolEntry[] {
  const wanted = String(list ?? '')
    .toUpperCase()
    .split(/[\s,]+/);
  return wanted.flatMap((name) => {
    const qtip = toolNames.find((one) => one.toUpperCase() === name);
    return qtip ? [{ qtip }] : [];
  });
}

export const toolLabel = ({ qtip }: ToolEntry): string =>
  plainText(frameworkText(`${qtip.toUpperCase()}_APP_TOOL`, qtip));
