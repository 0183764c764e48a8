// Screens that are built of cards, facts and tables import this file.
import './facts.css';
import './panels.css';
import './tables.css';
import './values.css';
