// Each order screen imports this file.
import './facts.css';
import './panels.css';
import './tables.css';
import './values.css';
