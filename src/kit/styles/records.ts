// The server's templates of records use these classes, in every binding that draws them.
import './records.css';
