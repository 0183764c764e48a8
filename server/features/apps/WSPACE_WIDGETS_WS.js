import './DESK_APPS.js';
