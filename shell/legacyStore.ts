import { configStore } from '~/core/store/configStore';

import { modules } from './modules';

/** The one store of the legacy screens, built when this file is first loaded. */
const legacyStore = configStore(modules);

export default legacyStore;
