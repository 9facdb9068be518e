require('tsx/cjs');

/** The code that the Android bundle runs until its first screen stands, against 2.2 MB. */
async function measure({ phone: backEnd }) {
  const phone = require('../../e2e/phone/phone').startPhone(backEnd);
  try {
    for (let tries = 0; !phone.texts().includes('同意并进入'); tries++) {
      if (tries === 3000) throw new Error(`The first screen did not come. ${phone.failures.join('\n')}`);
      await new Promise(resolve => setTimeout(resolve, 10));
    }
    return phone.codeRun() / 2_200_000;
  } finally {
    phone.close();
  }
}

module.exports = [{ name: 'phone-start', aim: 1, needs: ['phone'], measure }];
