import { outlets } from '#forms/export/outlets';
import { postInNewWindow } from './frames/postInNewWindow';
import { printExport } from './printing/printExport';

outlets.postInNewWindow = postInNewWindow;
outlets.print = printExport;
