// A worker that has nothing left to do ends at once: to take its memory apart lasts longer than Jest waits.
if (process.send) process.once('beforeExit', () => process.exit());

module.exports = require(require('jest-expo/android/jest-preset').testEnvironment);
