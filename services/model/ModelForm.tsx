import { Form } from '~/core/form/Form';
import type { FormInstance } from '~/core/form/FormInstance';

import { ModelEntityProvider, type ModelEntityProps } from './form/ModelEntityProvider';
import { ModelView } from './ModelView';
import type { ValueMap } from './vocabulary';

/** An entity in the form that the service describes for its class. */
export const ModelForm = ({ form, ...entity }: ModelEntityProps & { form: FormInstance<ValueMap> }) => (
  <Form form={form}>
    <ModelEntityProvider {...entity}>
      <ModelView view={entity.view} />
    </ModelEntityProvider>
  </Form>
);
