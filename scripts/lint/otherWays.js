/**
 * Ways to call, load and build a form that core stands on and features leave alone.
 * `names` narrows a row to some of a module's exports; `except` lists the files and folders that need it.
 */
module.exports = [
  {
    modules: [
      'core/api/older',
      'core/api/pipeline',
      'core/api/requestUrl',
      'core/api/backEnds',
      'core/device/fullFetch',
      'expo/fetch',
      'fetch',
    ],
    instead: 'an endpoint row, run by `call` or `queryOf`',
  },
  {
    modules: ['core/api/clients'],
    names: ['microApi', 'microService', 'legacyApi', 'createMicroApi', 'createMicroService', 'createLegacyApi'],
    instead: 'an endpoint row with that `via`',
  },
  { modules: ['core/api/legacy/MSApi'], names: ['MSApi'], instead: 'its row of `restRows`, with the schema of the reply' },
  {
    modules: ['ApiRequest', 'AuthRequest', 'BusinessRequest', 'CommonRequest', 'FormRequest', 'MeasureRequest', 'MultiRequest'].map(
      name => `core/api/legacy/${name}`,
    ),
    instead: 'an endpoint row, unless a slice listens for the request; then it stands in `slice.ts`',
    except: [/(^|\/)(slice|\w+Slice)\.ts$/],
  },
  {
    modules: ['@reduxjs/toolkit', 'core/store/asyncTracking'],
    names: ['createAsyncThunk', 'asyncThunkActionCreator'],
    instead: '`createAppAsyncThunk`',
  },
  {
    modules: ['core/navigation/useResumeEffect'],
    instead: 'the `useResumeEffect` of core/navigation/navigation, which does not run when its callback changes',
    except: ['new-app/'],
  },
  {
    modules: ['react-hook-form', 'core/form/createForm'],
    names: ['useForm', 'createFormControl', 'createForm'],
    instead: 'rows over `useScreenForm`',
    except: ['auth/LoginPage.tsx'],
  },
];
