import { outlets } from '#forms/export/outlets';
import { postInNewWindow } from './postInNewWindow';
import { printExport } from './printing/printExport';

outlets.postInNewWindow = postInNewWindow;
outlets.print = printExport;
