import { fillByApp } from '#kit/files/printing/fillByApp';

addEventListener('load', () => fillByApp('loadList'));
