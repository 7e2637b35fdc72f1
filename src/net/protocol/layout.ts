export type Values = Record<string, unknown>;

const wires = { int32: 0, uint32: 0, int64: 0, bool: 0, double: 1, string: 2, record: 2 };
export type ValueType = keyof typeof wires;

/** A field as it is shipped. What comes last says that there are many: a list, or a map by the type of its keys. */
export type Shape = readonly [name: string, number: number, type: string, many?: string];
/** The fields of every record and message, by its bare name. */
export type Shapes = Readonly<Record<string, readonly Shape[]>>;

export interface Field {
  name: string;
  /** For errors: the record and the field. */
  path: string;
  number: number;
  /** Place among the fields of its record. */
  place: number;
  form: 'one' | 'list' | 'map';
  type: ValueType;
  wire: number;
  /** What a record holds, or an entry of a map: its key and its value. */
  record: Layout | undefined;
}

export interface Layout {
  fields: Field[];
  byNumber: (Field | undefined)[];
}

const isValueType = (type: string): type is ValueType => Object.hasOwn(wires, type);

/** The layout of each record and message. */
export function layoutsOf(shapes: Shapes): Map<string, Layout> {
  const layouts = new Map(Object.keys(shapes).map((name) => [name, newLayout()]));

  function add(layout: Layout, path: string, [name, number, type, many]: Shape): void {
    const form = many === undefined ? 'one' : many === 'list' ? many : 'map';
    let record = layouts.get(type);
    if (form === 'map') {
      if (!many!.includes('int')) throw new Error(`${path}: keys must be whole numbers`);
      record = newLayout();
      add(record, path, ['key', 1, many!]);
      add(record, path, ['value', 2, type]);
    }
    const valueType = record ? 'record' : type;
    if (!isValueType(valueType)) throw new Error(`${path}: ${type} is not supported`);
    const place = layout.fields.length;
    const field: Field = { name, path, number, place, form, type: valueType, wire: wires[valueType], record };
    layout.fields.push(field);
    layout.byNumber[number] = field;
  }

  for (const [name, layout] of layouts) {
    for (const shape of shapes[name]!) add(layout, `${name}.${shape[0]}`, shape);
  }
  return layouts;
}

const newLayout = (): Layout => ({ fields: [], byNumber: [] });
