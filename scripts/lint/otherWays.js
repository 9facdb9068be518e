/**
 * Ways to call, load and build a form that core stands on and features leave alone.
 * `names` narrows a row to some of a module's exports; `except` lists the files and folders that need it.
 */
module.exports = [
  {
    modules: ['core/api/older', 'core/api/pipeline', 'core/api/requestUrl', 'fetch'],
    instead: 'an endpoint row, run by `call` or `queryOf`',
    except: ['shell/requestCache.ts'],
  },
  {
    modules: ['core/api/clients'],
    names: ['microApi', 'microService', 'legacyApi', 'createMicroApi', 'createMicroService', 'createLegacyApi'],
    instead: 'an endpoint row with that `via`',
  },
  {
    modules: ['ApiRequest', 'AuthRequest', 'BusinessRequest', 'CommonRequest', 'FormRequest', 'MeasureRequest', 'MultiRequest'].map(
      name => `core/api/legacy/${name}`,
    ),
    instead: 'an endpoint row, unless a slice listens for the request; then it stands in `slice.ts`',
    except: [/(^|\/)(slice|\w+Slice)\.ts$/],
  },
  { modules: ['@reduxjs/toolkit'], names: ['createAsyncThunk'], instead: '`createAppAsyncThunk`' },
  {
    modules: ['react-hook-form'],
    names: ['useForm', 'createFormControl'],
    instead: 'rows over `useScreenForm`',
    except: ['auth/LoginPage.tsx'],
  },
];
