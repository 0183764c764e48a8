import './DESK_TODO.js';
