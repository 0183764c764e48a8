// The bar moves at the top of the page during the start, and while a whole screen waits.
import './loadBar.css';
