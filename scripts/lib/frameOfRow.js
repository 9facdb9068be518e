/** For `countDrawn`: a row of a legacy form hands its frame a label and an error. */
const frameOfRow = ({ type, memoizedProps: props }) => typeof type === 'function' && props?.label && 'error' in props && props;

module.exports = frameOfRow;
