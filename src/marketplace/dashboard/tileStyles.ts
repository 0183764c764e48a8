// A module cannot import a style sheet of another layer, so this file does it.
import './goTo.css';
import './tiles.css';
