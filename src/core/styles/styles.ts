// Every page has these styles.
import './tokens.css';
import './base.css';
import './buttons.css';
