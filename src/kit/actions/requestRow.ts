// The server names the template of a request's row. Its styles come with every list of such rows.
import './requestRow.css';
