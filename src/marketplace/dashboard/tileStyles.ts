// A module cannot import a style sheet of another layer, so it imports this file.
import './goTo.css';
import './tiles.css';
