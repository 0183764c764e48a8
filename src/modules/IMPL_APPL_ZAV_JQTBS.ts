import '../marketplace/common/headOperations';
// The head's templates may also come as files, without their module.
import '../marketplace/common/templateHelpers';
import '../phone/heads/zav/zav';
