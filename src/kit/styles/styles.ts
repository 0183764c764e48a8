// Any markup may use these classes, also that of the server's templates.
import './grid.css';
import './icons.css';
import './inputs.css';
import './links.css';
import './sideScroller.css';
import './switch.css';
import './utilities.css';
import './visibility.css';
