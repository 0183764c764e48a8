/*
 * Puts this folder's posting and printing functions into the shared outlets on load.
 */
import { outlets } from '#forms/export/outlets';
import { postForDocument } from '../../files/postForDocument';
import { printExport } from '../../files/printing/printExport';

outlets.postForDocument = postForDocument;
outlets.print = printExport;
