// Exports an empty object, for requires that need no content.
module.exports = {};
