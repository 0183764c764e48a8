// All markup of this binding may use these classes, also the server's templates.
import './density.css';
import './widgets.css';
import './strips.css';
import './tables.css';
import './buttons.css';
import './forms.css';
