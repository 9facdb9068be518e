import { View } from 'react-native';

import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { Empty } from '~/core/kit/Empty';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { KeptAttachments } from '~/core/media/KeptAttachments';

import { useModelEntityContext } from '../form/ModelEntityProvider';
import { getEntityName, type Id } from '../vocabulary';
import { attachmentService, freeName } from './attachmentService';

const sizeLimit = { bytes: 5 * 1024 * 1024, text: '文件过大，限制最大为5M' };

export function DeviceAttachments() {
  const styles = useThemedStyles(wallStyles, []);
  const { editable } = useModelEntityContext();
  const form = useFormInstance();
  const id = useFieldValue<Id | null | undefined>('ID');
  if (!id) return <Empty text="保存后可添加或修改附件" />;
  return (
    <View style={styles.wall}>
      <KeptAttachments
        service={attachmentService}
        owner={String(id)}
        nameOfOwner={() => `设备 ${getEntityName(form.getState().values) ?? ''}`}
        disabled={!editable}
        sizeLimit={sizeLimit}
        rename={freeName}
        listFailure="获取附件失败"
        uploadFailure="添加附件失败"
        removeFailure="删除附件失败"
      />
    </View>
  );
}

const wallStyles = styleFactory(theme => ({ wall: { padding: theme.h_spacing_md, backgroundColor: theme.fill_base } }));
