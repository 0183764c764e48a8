/*
 * Names the log table's two buttons, and shows or hides both of them together.
 */
import { showBarButtons } from '../../widgetBar';
import type { Diary } from '../diaries';

export const buttons = { save: 'SUBMIT_SRVC_BBTN', submit: 'FINAL_SUBMIT_SRVC_BBTN' };

export const showButtons = ({ widgetId }: Diary, areShown: boolean): void =>
  showBarButtons(widgetId, Object.values(buttons), areShown);
