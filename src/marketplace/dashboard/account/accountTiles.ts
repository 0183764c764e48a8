// The metadata names these templates, and their links need no handlers.
import './accountTiles.css';
import './assessment.vqtpl';
import './certificateDetails.vqtpl';
import './certification.vqtpl';
import './registration.vqtpl';
import './Template_6.vqtpl';
