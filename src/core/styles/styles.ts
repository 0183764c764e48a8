// Every page has these styles.
import './tokens.css';
import './contrast.css';
import './base.css';
import './buttons.css';
