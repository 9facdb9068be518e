const requireContext = require('expo-router/build/testing-library/require-context-ponyfill').default;

// The bundler makes the table of route files; tests read the same folder.
exports.ctx = requireContext('routes', true, /\.tsx$/);
