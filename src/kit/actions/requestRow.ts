// The template of a request's row is named by the server, and its styles come with every list of such rows.
import './requestRow.css';
