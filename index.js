import { restorePlace } from './shell/place';

restorePlace();
require('expo-router/entry'); // reads the address as soon as it loads
