import { fillByApp } from '#kit/document/printing/fillByApp';

addEventListener('load', () => fillByApp('loadPreview'));
